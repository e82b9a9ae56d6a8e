/*
 * Answers the buttons after a race. Next passes a chain of checks, each of which may take the
 * press, and at last goes back to the frontend. A restart is first checked for fuel, gold and
 * advice, then paid for, and OnFrame counts down the fuel animation before the race is set up
 * again. mWaitingForFuelAnim ties these together: from the payment until the component is
 * destroyed it holds off Next and Retry. A way out to a certain screen leaves its key with
 * VexaScreenManager before the race is left.
 */
#include "screens/results/race_re_common.h"

#include "audio/audio_manager.h"
#include "career/race_event_query.h"
#include "core/metrics_log.h"
#include "data/currency_configuration_database.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/base/random.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "handover/results.h"
#include "offers/mini_store_controller.h"
#include "offers/pop_up_database.h"
#include "offers/vexa_ad_manager.h"
#include "online/multiplayer_utils.h"
#include "online/network_replay_manager.h"
#include "online/replays/player_info.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "screens/online/league/league_screen.h"
#include "screens/online/versus/multiplayer_versus_screen.h"
#include "screens/prizes/derev_a_durad_screen.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/fuel_nav_bar_ui.h"

COMPONENT(RaceReCommon)

namespace {

int FuelCost() {
  return CurrencyDatabase::FuelCostForEvent(RaceEventInfo::Instance().CurrentEvent);
}

void TriggerAdvert() {
  VexaAdManager::Instance()->TriggerAdvert(AdSpace::Default);
}

}  // namespace

// ---- Next

void RaceReCommon::OnNextButton() {
  const ScreenKey screen = VexaScreenManager::Instance()->CurrentScreen();
  if (screen == ScreenID::Dummy || screen == ScreenID::MultiplayerVSDummy) return;
  if (mWaitingForFuelAnim || ReplaceAdvanceWithLevelUpCheck()) return;
  // The way out of an online race prepares its own advert, so it turns off before the common one
  // is triggered.
  if (screen == ScreenID::RaceRewards && RaceEventInfo::Instance().IsOnlineEvent()) return LeaveOnlineRace();
  TriggerAdvert();
  // The order is a ranking, and || stops at the first that takes the press. The later ones then
  // keep their counts and once-only flags for another race.
  if (OnExitScreenTakeControl() || TryMechanicForce() || TryCustomiseCarNag() || TryMechanicIntro() ||
      DoCrewLoseUpsell(&RaceReCommon::GoToGarage))
    return;
  UseUpPromptedBlogger();
  GoToGarage();
}

// The press only lets a new level be celebrated; the next one goes on.
bool RaceReCommon::ReplaceAdvanceWithLevelUpCheck() {
  const Ref xp = CommonUI::Instance()->GetXPStats();
  if (RaceEventInfo::Instance().IsOnlineEvent() || !xp->IsLevelUpLocked()) return false;
  xp->XPLockedState(false);
  xp->LevelUpLockedState(false);
  return true;
}

// The boss has the next word, in the frontend.
bool RaceReCommon::OnExitScreenTakeControl() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (race.IsTestRun || !race.IsHighStakesEvent()) return false;
  GoBackToFrontEnd();
  return true;
}

void RaceReCommon::LeaveOnlineRace() {
  VexaAdManager::Instance()->PrepareAdForDefaultInterstitialFlow(true);
  // Only a win over a mystery racer earns the card; a loss, or a win over another rival, goes to
  // the bank flow.
  if (!RaceResultsTracker::You()->IsWinner || !StreakManager::LastOpponentWasMysteryRacer())
    return LeagueScreen::StartBankFlow();
  const auto anyOf = [](const char* part) {
    return Format("TEXT_POPUPS_MULTIPLAYER_MYSTERY_RACER_WON_{0}_{1}", part, GameRandom().Range(1, 4));
  };
  const std::string title = anyOf("TITLE"), body = anyOf("BODY");
  // Without a popup there is no button to go on from, so the card is awarded at once.
  if (!PopUpDatabase::Common.ShowStargazerPopup(title, body,
                                                {this, &RaceReCommon::OnGoOnAwardMysteryRacerCard}))
    OnGoOnAwardMysteryRacerCard();
}

void RaceReCommon::OnGoOnAwardMysteryRacerCard() {
  DerevADuradScreen::AwardingMysteryRacerCard = true;
  CleanDownManager::Instance()->OnEnterLeagueFromRaceResults();
  VexaScreenManager::Instance()->PushScreen(ScreenID::DerevADurad);
  Log::AnEvent(Events::MysteryRacerBeaten);
}

// One who was hired for an advert stays for one race, which has been counted. Another, who is paid, stays on.
void RaceReCommon::UseUpPromptedBlogger() {
  // The flag is read and cleared in one step, so a second call for the same advert does nothing.
  if (!std::exchange(Player().AdPromptBloggerConsumableActive, false)) return;
  if (const Ref local = CompetitorManager::Instance()->LocalCompetitor())
    local->PlayerInfo->ConsumablePRAgent = Player().IsConsumableActive(eCarConsumables::PRAgent);
}

// ---- Ways out

void RaceReCommon::GoBackToFrontEnd() {
  if (const Ref race = RaceController::IfThere()) race->BackToFrontend();
}

void RaceReCommon::LeaveFor(ScreenKey screen) {
  VexaScreenManager::ScreenToPushWhenInFrontend = screen;
  GoBackToFrontEnd();
}

void RaceReCommon::OnMechanicButton() {
  TriggerAdvert();
  GoToMechanic();
}

void RaceReCommon::GoCustomise() {
  TriggerAdvert();
  LeaveFor(ScreenID::Customise);
}

void RaceReCommon::GoGetFuel() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::GetMoreFuel);
}

void RaceReCommon::GotoMultiplayerVersus() {
  MultiplayerVersusScreen::Restarting = true;
  LeaveFor(ScreenID::MultiplayerVSDummy);
}

void RaceReCommon::OnNextRaceCallback() {
  const RaceEventData* current = RaceEventInfo::Instance().CurrentEvent;
  const RaceEventData* next = current ? RaceEventQuery::GetNextEventOnPin(*current) : nullptr;
  if (!next) return;
  std::string reason;
  if (!next->DoesMeetRestrictions(*Player().PlayerPhysicsSetup, reason)) return ShowPopUpIneligible(reason);
  RaceController::Instance()->GoToRace(*next);
}

void RaceReCommon::ShowPopUpIneligible(const std::string& restrictedReason) {
  PopUp popUp = PopUp::Named("Results/Ineligible");
  popUp.BodyText = restrictedReason;
  popUp.BodyAlreadyTranslated = true;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// ---- Restarting

void RaceReCommon::OnRetry() {
  if (mWaitingForFuelAnim || ReplaceAdvanceWithLevelUpCheck()) return;
  // Fuel is asked about first and the answer kept, so the gold check runs even when fuel is short.
  // Advice comes last: it is counted and shown only when he can pay for the restart.
  const bool lacksFuel = ShowPopUpIfShortOfFuel();
  if (!ShowPopUpIfShortOfGold() && !lacksFuel && !FailureNag()) OnRestartCallback_Complete();
}

bool RaceReCommon::ShowPopUpIfShortOfFuel() {
  if (FuelManager::Instance().HasEnoughFuel(FuelCost())) return false;
  PopUp popUp = PopUp::Named("Race/NoFuelToRestart");
  popUp.ConfirmAction = {this, &RaceReCommon::GoGetFuel};
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return true;
}

bool RaceReCommon::ShowPopUpIfShortOfGold() const {
  const int cost = mHasBloggerConsumable ? 0 : GetMultiplayerRestartCost();
  if (cost == 0 || Player().GetCurrentGold() >= cost) return false;
  MiniStoreController::Instance().ShowMiniStoreNotEnoughGold(
      ItemTypeId("rstrt"), {.GoldCost = cost}, "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_MULTIPLAYER_RESTART");
  return true;
}

int RaceReCommon::GetMultiplayerRestartCost() {
  if (!MultiplayerUtils::IsPlayingMultiplayer()) return 0;
  MultiplayerData gold = CurrencyConfigurationDatabase::Instance().Configuration.CurrencyData.Multiplayer;
  // A cap of 0 would make every restart free, so it is taken as not configured. The set used
  // instead gives 10 for a count of 0 or 1, 20 for 2 and 50 for 5; at 6 the sum is 60 and the cap
  // holds it at 50.
  if (gold.GoldToRestartCap == 0)
    gold = {.GoldToRestartBase = 10, .GoldToRestartIncrement = 10, .GoldToRestartCap = 50};
  const int earlierLosses = std::max(0, NetworkReplayManager::Instance().RestartLoseCount - 1);
  return std::min(gold.GoldToRestartBase + gold.GoldToRestartIncrement * earlierLosses,
                  gold.GoldToRestartCap);
}

void RaceReCommon::OnRestartCallback_Complete() {
  // The advice popups come here too when declined, and a restart under way mustn't be paid for
  // twice.
  if (mWaitingForFuelAnim) return;
  TakeRestartMoneyCost();
  TakeRestartFuelCost();
}

void RaceReCommon::TakeRestartMoneyCost() {
  if (!MultiplayerUtils::IsPlayingMultiplayer()) return;
  // The blogger pays for one restart: the flag is cleared here, and the next costs gold again
  // unless it is set anew.
  const int cost = std::exchange(mHasBloggerConsumable, false) ? 0 : GetMultiplayerRestartCost();
  if (cost > 0) Player().SpendGold(cost);
  UseUpPromptedBlogger();
  // The count is still 0 at the first restart of an event, hence the 1 added: that one is logged
  // as 1, the next as 2.
  Log::AnEvent(Events::MultiplayerRestart,
               {{Parameters::Type, "Multiplayer Restart"},
                {Parameters::CostGold, std::to_string(cost)},
                {Parameters::RestartCount, std::to_string(RepeatedEventMultiplayerLoseCount + 1)}});
}

// Another screen would end the wait, and the fuel would be gone for nothing: the top bar leads nowhere meanwhile.
void RaceReCommon::TakeRestartFuelCost() {
  FuelManager::Instance().SpendFuel(FuelCost());
  // This has to be above zero, since OnFrame takes zero or less for a wait that is over and would
  // never restart.
  mWaitingForFuelAnimTime = FuelNavBarUI::SpendAnimationTime;
  mWaitingForFuelAnim = true;
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
}

void RaceReCommon::OnFrame() {
  // The flag stays up when the time runs out, and the time itself keeps the restart to one. With
  // 0.02 left and a frame of 0.03 it falls to -0.01, the race restarts, and later frames stop
  // here.
  if (!mWaitingForFuelAnim || mWaitingForFuelAnimTime <= 0) return;
  mWaitingForFuelAnimTime -= Time::Delta();
  if (mWaitingForFuelAnimTime <= 0) ActuallyRestartTheRace();
}

void RaceReCommon::OnDestroy() {
  // The top bar isn't part of this component, so what TakeRestartFuelCost turned off is given back
  // here, if the common UI is still there.
  if (mWaitingForFuelAnim && CommonUI::IfThere())
    CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

// The car keeps the mechanic's tune until it is loaded again.
static bool IsTuneUsedUp() {
  return Handover::Results.JustFettledEngines && !Player().GetMechanicServicesAvailable();
}

void RaceReCommon::ActuallyRestartTheRace() {
  const bool isOnline = RaceEventInfo::Instance().IsOnlineEvent();
  AudioManager::Instance()->FadeMusic(1, 0.3f, 0);
  if (isOnline)
    NetworkReplayManager::Instance().RemoveLastReplayFromBank(StreakManager::CurrentTripleStreak());
  // ResetRace keeps the loaded car, and a spent tune with it, so in that case the event is gone to
  // afresh.
  if (const Ref race = RaceController::IfThere())
    IsTuneUsedUp() ? race->GoToRace(*RaceEventInfo::Instance().CurrentEvent) : race->ResetRace();
  if (isOnline) GotoMultiplayerVersus();  // the rival is chosen anew
}

// ---- The mechanic

bool RaceReCommon::IsAfterRaceMechanicAvailable() {
  return Player().MechanicIsUnlocked() && !RaceEventInfo::Instance().IsDailyBattleEvent();
}

void RaceReCommon::SetMechanicText() {
  if (!MechanicText) return;
  const bool isAvailable = !RaceEventInfo::Instance().IsTestRun && IsAfterRaceMechanicAvailable();
  // Zero stands for nothing to tell: a test run, no mechanic for this race, or no tune.
  const int left =
      isAvailable && Handover::Results.JustFettledEngines ? Player().MechanicTuningRacesRemaining : 0;
  MechanicText->Owner()->SetActive(left > 0);
  MechanicText->Text =
      left > 1    ? LocalisationManager::Format("TEXT_X_FETTLED_RACES_REMAINING_UNTIL_YOU_SHOULD_TUNE", left)
      : left == 1 ? LocalisationManager::Translate("TEXT_ONE_FETTLED_RACE_REMAINING_UNTIL_YOU_SHOULD_TUNE")
                  : "";
  // The button shares the text's place. With 3 races left the text shows and the button goes; with
  // 0 left and a mechanic to be had, the button is left as it was.
  if (CentralButton && (!isAvailable || left > 0)) CentralButton->Show(false);
}
