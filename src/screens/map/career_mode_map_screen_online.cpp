// The map's panel for online races: the way into a league, and to prizes, team, rankings and the season.
#include "core/metrics_log.h"
#include "guidance/objective_manager.h"
#include "handover/online.h"
#include "net/user_manager.h"
#include "offers/mini_store_controller.h"
#include "offers/pop_up_database.h"
#include "online/difficulty_modifier.h"
#include "online/season_flow_manager.h"
#include "online/streak_manager.h"
#include "platform/open_page.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "screens/map/career_mode_map_event_select.h"
#include "screens/map/career_mode_map_screen.h"
#include "screens/map/career_pagination.h"
#include "screens/map/pane/event_pane.h"
#include "screens/map/pins/map_pin_selected.h"
#include "screens/online/league/league_screen.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

using Map = CareerModeMapScreen;

static bool HasRacedOnline() {
  return ObjectiveManager::IsObjectiveComplete(ObjectiveEnum::CompleteMultiplayerRace);
}

// The link is captured by value, because the callback runs when a button is pressed, long after
// the text passed in here may be gone.
static Callback<> Opens(const std::string& link) {
  return {nullptr, [link] { OpenPage(link); }};
}

// ---- Arriving

bool Map::OpensOnline() {
  return Handover::GarageInMultiplayerMode && MultiplayerUtils::IsMultiplayerUnlocked();
}

// The order matters: titles and pane are placed first, then the pins are made, and only then is a
// race chosen, because the choice asks EventSelect for the pin of its event. While online is
// locked, no race is chosen; the pane shows the lock and the marker is put out of use.
void Map::MultiplayerPanelSetup() {
  if (!mIsEntering && !MultiplayerUtils::DisableMultiplayer)
    Log::AnEvent(Events::SwitchPlayMode, {{Parameters::ModeSwitch, "SingleToMulti"}});
  const bool isUnlocked = MultiplayerUtils::IsMultiplayerUnlocked();
  Player().UpdateOnlineRacesWonToday();
  Pagination->AnimateOut();
  ShowTitles(false);
  PlacePane();
  if (isUnlocked) {
    EventSelect->PopulateMultiplayerPins();
    AutoSelectMultiplayerPin(false);
    mEventPane->SkipAnimationIn();
  } else {
    mEventPane->OnMultiplayerLocked();
    mPinSelected->SetNotInUse();
  }
  EventSelect->PopulateMultiplayer();
  FixPins();
  // The reasons for being offline are checked even while online is locked, as that call stands
  // first in the condition. The greeting waits until the screen is active and needs both: nothing
  // explained, and online unlocked.
  if (!ExplainWhyOffline() && isUnlocked) AfterActivation({this, &Map::GreetOnline});
}

// False when nothing stands in his way.
bool Map::ExplainWhyOffline() {
  // The cases exclude each other and the first that fits wins: a ban, then an outdated app, then a
  // missing login. No account at all passes the ban test and, if the app is current, ends at the
  // login.
  const Account* account = UserManager::CurrentAccount();
  const Callback<> toCareer = &SeasonFlowManager::KickOutOfMultiplayerInternal;
  PopUp popUp;
  if (account && account->IsBanned) {
    popUp = PopUp::Named("Map/Banned");
    // Assignments group from the right, so the link is added to a temporary copy of the way to the
    // career, and toCareer itself stays as it was for the other button.
    popUp.CancelAction = Callback<>(toCareer) += Opens(VexaPlatform::GetPlatformProblemURL());
    popUp.ConfirmAction = toCareer;
  } else if (MultiplayerUtils::IsAppOutOfDate()) {
    popUp = PopUp::Named("Map/NeedsUpdate");
    popUp.CancelAction = toCareer;
    popUp.ConfirmAction = Opens(VexaPlatform::GetPlatformUpdateURL()) += toCareer;
  } else if (!account || account->MPToken.empty()) {
    popUp = PopUp::Named("Map/NotLoggedIn");
    popUp.ConfirmAction = {this, &Map::RequestBackup};
  } else {
    return false;
  }
  // The answer tells that there is a reason, whether or not the pop-up could be shown, so the
  // greeting stays away in both cases.
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return true;
}

void Map::GreetOnline() {
  SeasonFlowManager::OnEnteredMultiplayerMap(this);
  // Asked again after the season flow has run: the advice below belongs only on this map, while it
  // is the active screen and still turned to the online panel.
  if (VexaScreenManager::Instance()->ActiveScreen() != this || sPanel != kOnlinePanel) return;
  // Pop-up and bubble do not come in the same greeting. The first greeting after an online race
  // brings the pop-up and moves the marker to its pin; the bubble, which needs the pop-up's flag,
  // follows at a later one.
  if (MultiplayerBloggerTutorialRPInfo())
    AutoSelectMultiplayerPin(true);
  else
    DisplayMultiplayerRespectBubble();
  MultiplayerRaceTeamUpsell();
}

// The pane gets the first race of the first group in either case; forceRPInfo changes only the pin
// on which the marker stands. Without a group the choice stays as it is, but a group that exists
// must hold a race.
void Map::AutoSelectMultiplayerPin(bool forceRPInfo) {
  if (const RaceEventGroup* races =
          RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup())
    OnEventSelected(races->RaceEvents.at(0), true, forceRPInfo ? CustomType::RPInfo : CustomType::None);
}

// ---- Advice

bool Map::MultiplayerBloggerTutorialRPInfo() {
  bool& hasHeard = Player().Seen().MultiplayerTutorial_BloggerRPInfoCompleted;
  // The pop-up is tried last, once the other conditions hold, and the flag is set only if it was
  // taken. One that was refused is therefore tried again at the next greeting.
  if (hasHeard || !HasRacedOnline() || !PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Map/AboutRP")))
    return false;
  hasHeard = true;
  Log::AnEvent(Events::IntroduceRPInfo);
  return true;
}

void Map::DisplayMultiplayerRespectBubble() {
  bool& hasSeen = Player().Seen().MultiplayerTutorial_RespectBubbleDisplayed;
  if (!hasSeen && HasRacedOnline() && Player().Seen().MultiplayerTutorial_BloggerRPInfoCompleted)
    hasSeen = CommonUI::Instance()->GetRPStats()->DisplayRespectBubble();
}

// After each streak that he has lost: twice in words, and from then on only by a bubble.
void Map::MultiplayerRaceTeamUpsell() {
  PlayerProfile& player = Player();
  if (!player.Seen().MultiplayerTutorial_VersusRaceTeamCompleted ||
      player.Online().MultiplayerConsumableMapUpsellStreaksLost >=
          player.Online().TotalMultiplayerStreaksLost)
    return;
  // The count of lost streaks is remembered as a mark. If the mark is 1 and he has lost 3 by now,
  // he is advised once and the mark goes to 3, so nothing more comes until a fourth is lost.
  player.Online().MultiplayerConsumableMapUpsellStreaksLost = player.Online().TotalMultiplayerStreaksLost;
  if (player.Online().MultiplayerConsumableMapUpsellCount >= 2) {
    EventSelect->ShowRaceTeamBubble("TEXT_CONSUMABLES_MAP_UPSELL_BUBBLE_SUBSEQUENT");
    return;
  }
  // The old value picks the texts: the first time the keys end in 0, the second time in 1, and
  // with the count at 2 the branch above takes over.
  const int count = player.Online().MultiplayerConsumableMapUpsellCount++;
  PopUpDatabase::Common.ShowStargazerPopup(Format("TEXT_CONSUMABLES_MAP_UPSELL_POPUP_TITLE_{0}", count),
                                           Format("TEXT_CONSUMABLES_MAP_UPSELL_POPUP_BODY_{0}", count),
                                           {this, &Map::OnConsumablesUpsellDismissed});
}

void Map::OnConsumablesUpsellDismissed() {
  if (EventSelect) EventSelect->ShowRaceTeamBubble("TEXT_CONSUMABLES_MAP_UPSELL_BUBBLE_INITIAL");
}

// ---- Into a league

void Map::GoRaceOrGetCashZIZ() {
  // This is put on the pane's lower button for online events. Cash equal to the cost is enough;
  // with less, the shop for the shortfall opens in place of the race.
  const int cost = StreakManager::RefreshCostCash();
  if (Player().GetCurrentCash() >= cost) return mEventPane->StartRace();
  MiniStoreController::Instance().ShowMiniStoreNotEnoughCash(ItemTypeId("race"), {.CashCost = cost},
                                                             "TEXT_POPUPS_INSUFFICIENT_CASH_PRIZE_CAR");
}

// Unlike the start of a career race, this neither spends fuel nor plays the dive. Event, falloff
// and league mode are set before the push, so that the league screen finds them when it opens.
void Map::StartOnlineEvent(const RaceEventData& event) {
  RaceEventInfo::Instance().PopulateFromRaceEvent(event);
  FalloffDifficultyModifier::ApplyFalloffModifier = true;
  LeagueScreen::Mode = LeagueScreen::eMode::STARTING_NEW_LEAGUE;
  mLeavesForLeague = true;
  VexaScreenManager::Instance()->PushScreen(ScreenID::League);
}
