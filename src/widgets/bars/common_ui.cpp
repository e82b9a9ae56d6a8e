#include "widgets/bars/common_ui.h"

#include "economy/rp_bonus_manager.h"
#include "handover/frontend.h"
#include "profile/player_profile.h"
#include "ui/stack/vexa_screen.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/template_placeholder.h"

COMPONENT(CommonUI)

namespace {

Ref<CommonUI> gInstance;

}  // namespace

AT_START {
  Ask::IsShowingBackButton.AnswerWith([] { return CommonUI::Instance()->NavBar()->IsShowingBackButton(); });
  Ask::MenuBands.AnswerWith([] { return CommonUI::Instance()->GetMenuBackground(); });
  VexaScreen::Deactivating.Add(+[] { CommonUI::Instance()->NavBar()->ShowOverlayInstant(false); });
  PlayerProfile::RPChanged.Add(+[](int rp) { CommonUI::Instance()->GetRPStats()->SetRP(rp); });
  RPBonusManager::BonusAdded.Add(+[] {
    CommonUI& ui = *CommonUI::Instance();
    if (ui.RankBarMode() == eRankBarMode::MULTIPLAYER_RANK)
      ui.GetRPBonusStats()->SetRPMultiplier(RPBonusManager::NavBarValue(), true);
  });
}

Ref<CommonUI> CommonUI::Instance() {
  if (!gInstance) {
    auto* object = new SceneObject("CommonUI");
    object->KeepAcrossScenes();
    object->Add<CommonUI>();
  }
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
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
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
  if (mHideAll) return;
  mRankBarMode = mode;
  mXPStats.Show(mode == eRankBarMode::XP_RANK);
}
