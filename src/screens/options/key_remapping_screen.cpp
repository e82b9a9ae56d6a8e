// Asks for the keys of a race, one after the other, and closes by itself.
#include "engine/object/template.h"
#include "screens/options/key_remap_action.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"

class KeyRemappingScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::KeyRemapping; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

 private:
  Routine RemapKeys();

  std::vector<Ref<KeyRemapAction>> mKeyRemapActions;
};
COMPONENT(KeyRemappingScreen)

void KeyRemappingScreen::OnActivate(bool) {
  for (int action = 0; action < static_cast<int>(KeyMappings::Action::COUNT); ++action) {
    const Ref row = BuildTemplate("Misc/KeyRemapAction", Center);
    row->SetLocalPosition(0, 0.3f - 0.2f * static_cast<float>(action), 0);
    mKeyRemapActions.emplace_back(row->Get<KeyRemapAction>())->Init(static_cast<KeyMappings::Action>(action));
  }
  StartRoutine(RemapKeys());
}

void KeyRemappingScreen::OnDeactivate() {
  KeyMappings::Instance()->Owner()->SetActive(false);
}

Routine KeyRemappingScreen::RemapKeys() {
  co_await NextFrame();  // the key that has opened this screen isn't meant
  KeyMappings::Instance()->Owner()->SetActive(true);
  for (const Ref<KeyRemapAction> row : mKeyRemapActions) {
    isAndroidBackButtonIgnored = row == mKeyRemapActions.back();  // Escape may pause
    co_await row->Remap();
  }
  KeyMappings::Instance()->Owner()->SetActive(false);
  co_await Seconds(1);
  RequestBackup();
}
