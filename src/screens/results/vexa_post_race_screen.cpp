/*
 * Fills the row of tiles that the screens after a race share, and carries out what each tile
 * stands for. OnActivate chooses the summary, real or sample, that the other methods read through
 * mRace, so none of them may use it earlier. A press first has to get past the checks in
 * OnItemClick, and then goes on to the shared race elements, the screen stack or the sharing
 * methods. What is set for the whole game on activation is put back in OnDestroy.
 */
#include "screens/results/vexa_post_race_screen.h"

#include "career/social_database.h"
#include "economy/currency_utils.h"
#include "engine/base/log.h"
#include "handover/guidance.h"
#include "handover/race.h"
#include "online/replays/player_info.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race_scene/hud/race_hud_manager.h"
#include "screens/profile/multiplayer_profile_screen.h"
#include "screens/results/race_re_common.h"
#include "screens/results/race_summary.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "social/vexa_video_capture.h"
#include "ui/lists/static_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(VexaPostRaceScreen)

namespace {

using MenuItems = VexaPostRaceScreen::MenuItems;
using MessageType = SocialController::MessageType;

// A factor, not a sum: it replaces the usual 1 from OnActivate until OnDestroy.
constexpr float kShareRewardAfterRace = 0.1f;

// The order matters twice: MenuItemTexturesHit is read in step with it, and Tile works out a place
// in the row from the order of MenuItems.
constexpr struct {
  MenuItems Item;
  const char* Text;
  GenericListItem::Options Options;
} kTiles[] = {
    {MenuItems::Restart, "TEXT_BUTTON_RESTART", kDividedTile | GenericListItem::RoundLeft},
    {MenuItems::Share, "TEXT_MENU_ICON_SHARE", kDividedTile},
    {MenuItems::Analysis, "TEXT_MENU_ICON_MYPROFILE", kDividedTile},
    {MenuItems::Tune, "TEXT_MENU_ICON_MECHANIC", kDividedTile},
    {MenuItems::Next, "TEXT_MENU_ICON_NEXT", GenericListItem::ShouldToUpper},
};

}  // namespace

void VexaPostRaceScreen::OnActivate(bool alreadyOnStack) {
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  CommonUI::Instance()->ShowAll();
  // Without an event or a profile the real summary can't be made, since it reads both.
  FakeRaceData = !RaceEventInfo::Instance().CurrentEvent || !PlayerProfile::Active();
  mRace = FakeRaceData ? RaceSummary::Sample() : RaceSummary::OfLastRace();
  if (!FakeRaceData) {
    GreyOutTiles();
    // Only a lost race can be restarted, so a price on the tile of a won one would be of no use.
    if (RaceEventInfo::Instance().IsOnlineEvent() && !mRace->You.IsWinner) ShowPriceOfRestart();
  }
  if (const Ref hud = RaceHUDManager::Instance()) hud->EnableVignette(false);
  SocialDatabase::RewardMultiplier = kShareRewardAfterRace;
  ScreenshotCapture::Poses.Add(this, &VexaPostRaceScreen::HideTiles);
}

void VexaPostRaceScreen::OnDestroy() {
  SocialController::ClearSocialNagTrigger();
  // The multiplier is static and outlives the screen. If it weren't put back, later shares
  // elsewhere would still count for a tenth.
  SocialDatabase::RewardMultiplier = 1;
  EndRecording();
}

// Does nothing once the show is over. By default IsFinished is true, so this only matters to
// screens that override it, as RaceRewardScreen does.
void VexaPostRaceScreen::ForceFinishScreen() {
  if (!IsFinished()) FinishScreen(true);
}

// ---- The tiles

void VexaPostRaceScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  size_t icon = 0;
  // Each tile takes the next texture, and at() throws if there are fewer textures than tiles.
  for (const auto& tile : kTiles) {
    // Online the same tile carries another number, by which OnItemClick tells the two kinds of
    // restart apart. Its text and place stay the same.
    const bool restartsOnline = tile.Item == MenuItems::Restart && RaceEventInfo::Instance().IsOnlineEvent();
    VexaCarouselItemBuilder::AddBasicMenuItemToList(
        CarouselList(), static_cast<int>(restartsOnline ? MenuItems::MultiplayerRestart : tile.Item),
        tile.Text, MenuItemTexturesHit.at(icon++), tile.Options);
  }
  GetStaticList()->SetSelectedIndex(CarouselList()->MaxIndex());
  MarkAllItemsAddedToCarousels();
  CreateCrosshair("Misc/Buckle");
}

BasicMenuListItem* VexaPostRaceScreen::Tile(MenuItems item) const {
  // Both restarts share the first place, so every later item sits one place before its number.
  // Counted from 0, Restart 0 and MultiplayerRestart 1 both give 0, Share 2 gives 1 and Next 5
  // gives 4. The max keeps Restart from becoming -1. A new item in MenuItems needs its tile at the
  // matching place in kTiles.
  return static_cast<BasicMenuListItem*>(CarouselList()->GetItem(std::max(0, static_cast<int>(item) - 1)));
}

void VexaPostRaceScreen::GreyOutTiles() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  // These races can't be run again, even after a defeat.
  const bool hasOneTry = race.IsDailyBattleEvent() || race.IsHighStakesEvent() ||
                         Ask::CurrentObjective() == ObjectiveEnum::FirstCrewRace;
  Tile(MenuItems::Restart)->GreyOutThisItem(mRace->You.IsWinner || hasOneTry);
  Tile(MenuItems::Tune)
      ->GreyOutThisItem(!RaceReCommon::IsAfterRaceMechanicAvailable() || race.IsOnlineEvent() ||
                        race.IsHighStakesEvent());
}

void VexaPostRaceScreen::ShowPriceOfRestart() {
  // The card may be gone by now. That counts as having no consumable, and the price is shown.
  const auto card = Handover::LocalCard.lock();
  mHasBloggerConsumable = card && card->ConsumablePRAgent > 0;
  if (mHasBloggerConsumable) return;
  Tile(MenuItems::Restart)
      ->SetText(Format("{0} {1}", ToUpper(LocalisationManager::Translate("TEXT_BUTTON_RESTART")),
                       CurrencyUtils::GetColouredGoldString(RaceReCommon::GetMultiplayerRestartCost())));
}

void VexaPostRaceScreen::OnItemClick(ListItem* item) {
  if (!PlayerProfile::Active())
    return LogError("NULL PROFILE, NOT ALLOWING USER TO PROGRESS FROM THE TITLE SCREEN");
  // The first press during the show is used up by ending it; the tile has to be pressed again to
  // act.
  if (!IsFinished()) return ForceFinishScreen();
  // The second check runs only if the first doesn't hold the player back already.
  if (CommonReUIElements->ShouldBlockLeaveScreen() || XPStats::DoForceUpdateAndCheck()) return;
  const Ref screens = VexaScreenManager::Instance();
  switch (static_cast<MenuItems>(static_cast<BasicMenuListItem*>(item)->Index())) {
    case MenuItems::Restart:
      // A sample has no race to run again, so the reward screen is simply opened once more.
      return FakeRaceData ? screens->PushScreen(ScreenID::RaceRewards) : CommonReUIElements->OnRetry();
    case MenuItems::MultiplayerRestart:
      // Has to be told before OnRetry, which takes no argument for it.
      CommonReUIElements->HasBloggerConsumable(mHasBloggerConsumable);
      return CommonReUIElements->OnRetry();
    case MenuItems::Share:
      return OnShare();
    case MenuItems::Analysis:
      MultiplayerProfileScreen::OnPlayerProfileActivate();
      return screens->PushScreen(ScreenID::MultiplayerProfile);
    case MenuItems::Tune:
      return CommonReUIElements->OnMechanicButton();
    case MenuItems::Next:
      // In the frontend there is no race to leave, so Next merely goes back.
      return SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend) ? RequestBackup() : OnNextButton();
  }
}

void VexaPostRaceScreen::OnNextButton() {
  // The mark lies in the summary and not in the screen, so a second press, or a screen built anew
  // for the same race, doesn't count the race twice. Defeats are passed on as well. Offline the
  // exchange isn't reached and the mark stays as it was.
  if (RaceEventInfo::Instance().IsOnlineEvent() && !std::exchange(mRace->IsInStreak, true))
    StreakManager::UpdateStreak(mRace->You.IsWinner);
  CommonReUIElements->OnNextButton();
  KillTwitterNagger();
}

void VexaPostRaceScreen::OnMoreInfo() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::RaceResults);
}

// ---- Sharing

void VexaPostRaceScreen::HideTiles(bool hide) {
  ChangeAnimState(hide ? AnimState::OUT : AnimState::IN);
}

bool VexaPostRaceScreen::IsVideoShareAvailable() {
  return SocialController::IsVideoReplayAvailable();
}

void VexaPostRaceScreen::OnShare() {
  KillTwitterNagger();  // it isn't in the picture
  // Without video there is nothing to choose between, so the popup is left out.
  if (VexaVideoCapture::IsSupportedAndEnabled())
    ShowWinSharePopup();
  else
    TriggerStandardSocialFlow();
}

bool VexaPostRaceScreen::ShowWinSharePopup() {
  PopUp popUp = PopUp::Named("Results/ShareChoice");
  // Adds one button, in the order of the calls. A choice that isn't possible still gets its
  // button, but disabled.
  const auto offer = [&](const char* text, void (VexaPostRaceScreen::*action)(), bool isPossible) {
    popUp.Buttons.push_back({.Label = LocalisationManager::Translate(text),
                             .Type = VexaButtonType::Black,
                             .Action = {this, action},
                             .BubbleMessage = {},
                             .Disabled = !isPossible,
                             .Width = 1.8f});
  };
  offer("TEXT_POPUP_RACEWINSHARE_BUTTON_VIDEO", &VexaPostRaceScreen::TriggerVideoWinSocialFlow,
        IsVideoShareAvailable());
  offer("TEXT_POPUP_RACEWINSHARE_BUTTON_NORMAL", &VexaPostRaceScreen::TriggerStandardSocialFlow, true);
  offer("TEXT_BUTTON_CANCEL", &VexaPostRaceScreen::DismissPopup, true);
  // Marks whichever button was added last, so cancel has to remain the last offer.
  popUp.Buttons.back().SaysNo = true;
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

void VexaPostRaceScreen::TriggerStandardSocialFlow() {
  constexpr int kLastBossRace = 2;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // The event is tested first because the sample counts as won even when there is no event. The
  // later uses of event all stand behind hasWon, which keeps them from a null pointer.
  const bool hasWon = event && mRace->You.IsWinner;
  // The time that he was asked to share is worth as much in a lost race.
  if (!hasWon && SocialController::CurrentSocialNag() != SocialTriggers::QrtrMileMilestone)
    return SocialController::OnShareButton(MessageType::INVITE, "", false);
  // The rival is named only after a win in the boss race with index 2. A win at index 0 or 1 is
  // shared like any other.
  const bool beatBoss = hasWon && event->IsBossRace() && event->BossRaceIndex() == kLastBossRace;
  SocialController::OnShareButton(
      hasWon && event->IsFeatureCarEvent() ? MessageType::WIN_FEATURE_RACE : MessageType::WIN_RACE,
      beatBoss ? mRace->RivalName : "", false);
}

void VexaPostRaceScreen::TriggerVideoWinSocialFlow() {
  SocialController::OnShareButton(MessageType::WIN_RACE, "", true);
}

void VexaPostRaceScreen::DismissPopup() {
  PopUpManager::Instance()->KillPopUp();
}

// From a new level the player comes back, and may still want to share the race.
void VexaPostRaceScreen::EndRecording() {
  // Nothing is running, but an earlier recording may still be kept; it is dropped with the screen.
  if (!VexaVideoCapture::IsRecording()) return VexaVideoCapture::ClearRecording();
  // The screen manager may already be gone when the screen is destroyed. The recording is then
  // discarded.
  const Ref screens = VexaScreenManager::IfThere();
  if (screens && screens->NominalNextScreen() == ScreenID::LevelUp)
    VexaVideoCapture::StopRecording({});
  else
    VexaVideoCapture::StopRecordingAndDiscard();
}
