/*
 * Keeps the interface parts that outlast a change of screen, and passes each change on to them.
 * The one instance is made on first use and starts hidden; from OnStart on it follows the screen
 * manager. The parts are only told of screens, while hiding, showing and the rank bars are decided
 * here.
 */
#include "ui/widgets/common_ui.h"

#include "ui/template_placeholder.h"
#include "ui/vexa_screen_manager.h"

COMPONENT(CommonUI)

namespace {

Ref<CommonUI> gInstance;

}  // namespace

CommonUI* CommonUI::Instance() {
  if (!gInstance) {
    auto* object = new SceneObject("CommonUI");
    object->KeepAcrossScenes();
    object->Add<CommonUI>();
  }
  // OnCreate sets gInstance, so this relies on Add having run it.
  return gInstance;
}

void CommonUI::OnCreate() {
  gInstance = this;
  if (MenuBackground* background = GetMenuBackground()) mParts.push_back(background);
  HideAll();
}

MenuBackground* CommonUI::GetMenuBackground() const {
  return MenuBackgroundPlaceholder ? MenuBackgroundPlaceholder->GetBehaviourOnTemplate<MenuBackground>()
                                   : nullptr;
}

void CommonUI::OnStart() {
  VexaScreenManager* screens = VexaScreenManager::Instance();
  if (!screens) return;
  screens->ScreenChanged.Add(this, &CommonUI::OnScreenChanged);
  OnScreenChanged(screens->CurrentScreen());  // it is switched on only once the game's data is there
}

void CommonUI::HideAll() {
  for (IPersistantUI* part : mParts) part->Show(false);
  mHideAll = true;
}

void CommonUI::ShowAll() {
  for (IPersistantUI* part : mParts) part->Show(true);
  mHideAll = false;
  // The flag has to be cleared first, or SetRankBars would return at once.
  SetRankBars(mRankBarMode, true);
}

void CommonUI::TriggerShowFirstTime() {
  ShowAll();
  for (IPersistantUI* part : mParts) part->OnScreenChanged(ScreenID::Home);
}

// The map looks after the rank bars itself.
void CommonUI::OnScreenChanged(ScreenID newScreen) {
  for (IPersistantUI* part : mParts) part->OnScreenChanged(newScreen);
  if (newScreen != ScreenID::CareerModeMap) SetRankBars(mRankBarMode, false);
}

void CommonUI::SetRankBars(eRankBarMode mode, bool /*updateRP*/) {
  // While all is hidden a new mode is not even stored, so ShowAll brings back the last one set
  // while visible.
  if (mHideAll) return;
  mRankBarMode = mode;
  mXPStats.Show(mode == eRankBarMode::XP_RANK);
}
