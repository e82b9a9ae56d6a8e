// Who made the game.
#include "handover/story.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

class CreditsScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Credits; }
  bool IsShow() const override { return true; }

  // All but the way back, which the change of screen brings again.
  void OnActivate(bool alreadyOnStack) override {
    VexaScreen::OnActivate(alreadyOnStack);
    CommonUI::Instance()->HideAll();
  }

  void OnDeactivate() override {
    VexaScreen::OnDeactivate();
    CommonUI::Instance()->ShowAll();
  }

  void RequestBackup() override {
    if (!std::exchange(Handover::Story.OnBackDoChallenge, false)) return VexaScreen::RequestBackup();
    VexaScreenManager::Instance()->SwapScreen(ScreenID::HighStakesChallenge);
  }
};
COMPONENT(CreditsScreen)
