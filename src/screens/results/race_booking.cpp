/*
 * Turns a finished race into changes to the player's profile, in three steps that take effect once
 * per summary. Book records the result, locks the counters and pays; Announce tells objectives,
 * reminders and adverts; Reveal sends the metrics that are left, moves the counts that offers and
 * scenes depend on, and unlocks the counters. A flag in the RaceSummary guards each step, and
 * Reveal waits for Book. What kind of race it was is read from RaceEventInfo, which therefore has
 * to describe this race still when they are called.
 */
#include "screens/results/race_booking.h"

#include "career/boost_nitrous.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "data/currency_database.h"
#include "economy/derev_a_durad_rewards_manager.h"
#include "economy/notification_manager.h"
#include "guidance/objective_manager.h"
#include "offers/agent_deals_database.h"
#include "offers/vexa_ad_manager.h"
#include "online/network_replay_manager.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "race_scene/race/competitor_manager.h"
#include "screens/online/opponents/opponent_card_manager.h"
#include "screens/results/race_re_common.h"
#include "screens/results/race_summary.h"
#include "social/achievement_checks.h"
#include "social/social_game_platform_selector.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"

namespace {

const RaceEventInfo& Info() {
  return RaceEventInfo::Instance();
}

// Pay locks before the profile is credited and Reveal unlocks, so the two calls have to stay a
// pair.
void LockCounters(bool locked) {
  if (!CommonUI::IfThere()) return;  // the game is ending
  const Ref bar = CommonUI::Instance();
  bar->GetCashStats()->CashLockedState(locked);
  bar->GetCashStats()->GoldLockedState(locked);
  bar->GetXPStats()->XPLockedState(locked);
  bar->GetXPStats()->LevelUpLockedState(locked);
  bar->GetRPStats()->RPLockedState(locked);
}

void CheckAchievements(const RaceSummary& race) {
  if (!race.Them) return;
  // The competitor or his visuals may be gone by now; the colour then counts as not flipped.
  const Ref local = CompetitorManager::Instance()->LocalCompetitor();
  AchievementChecks::CheckForRaceEndAchievementsAndLeaderboards(local && local->CarVisuals &&
                                                                local->CarVisuals->CurrentColorIsFlip());
}

// ---- Measurements

// Both drive the same car.
void AddDailyBattleCar(std::map<Parameters, std::string>& data, const RaceSummary& race) {
  // Pairs a metrics key with the upgrade whose fitted level it reports, so a further upgrade takes
  // one more entry.
  constexpr std::pair<Parameters, eUpgradeType> kUpgrades[] = {
      {Parameters::Eng, eUpgradeType::ENGINE},        {Parameters::Trb, eUpgradeType::TURBO},
      {Parameters::Intk, eUpgradeType::INTAKE},       {Parameters::Bdy, eUpgradeType::BODY},
      {Parameters::Trns, eUpgradeType::TRANSMISSION}, {Parameters::Trs, eUpgradeType::TYRES},
      {Parameters::Nit, eUpgradeType::NITROUS}};
  CarUpgradeSetup& setup = *Info().LocalPlayerCarUpgradeSetup;
  for (const auto& [name, type] : kUpgrades) data[name] = std::to_string(setup.StatusOf(type).levelFitted);
  data[Parameters::PCr] = data[Parameters::OpCr] = setup.CarDBKey;
  data[Parameters::PCrPP] = data[Parameters::OpCrPP] = std::to_string(race.You.PerformancePotential);
}

void SendMetricsEndOfRaceEvent(const RaceSummary& race) {
  // Reads the reward from the summary, so Pay has to have settled it first.
  std::map<Parameters, std::string> data{
      {Parameters::DCsh, std::to_string(race.Reward.TotalCash())},
      {Parameters::DGld, std::to_string(race.Reward.Gold)},
      {Parameters::DXp, std::to_string(race.Reward.XP)},
      {Parameters::Dfuel, std::to_string(CurrencyDatabase::FuelCostForEvent(Info().CurrentEvent))}};
  if (Info().IsDailyBattleEvent()) AddDailyBattleCar(data, race);
  // A test run for high stakes falls through to the second case and is logged as a common race
  // unless it is online. Other online races log nothing here; SendMetricsOfOnlineRace reports them
  // from Reveal.
  if (Info().IsHighStakesEvent() && !Info().IsTestRun)
    Log::AnEvent(Events::GambleRace, data);
  else if (!Info().IsOnlineEvent())
    Log::AnEvent(Events::CompleteRace, data);
}

void SendMetricsOfOnlineRace(const RaceSummary& race) {
  const bool racedMystery =
      OpponentCardManager::MysteryRacerShown && !OpponentCardManager::MysteryRacerIgnored;
  Log::AnEvent(
      Events::MultiplayerRaceComplete,
      {{Parameters::RPDelta, std::to_string(NetworkReplayManager::Instance().GetCurrentRPBank(false))},
       {Parameters::Consumables, race.HiredHelp},
       {Parameters::RacedMysteryRacer, racedMystery ? "1" : "0"}});
}

void SendMetricsOfFirstStreak(bool won) {
  using enum Events;
  constexpr Events kWins[] = {MPRace1Win, MPRace2Win, MPRace3Win, MPRace4Win, MPRace5Win, MPRace6Win};
  constexpr Events kLosses[] = {MPRace1Lose, MPRace2Lose, MPRace3Lose, MPRace4Lose, MPRace5Lose, MPRace6Lose};
  // The streak is the index, counted from 0: at 2 the event is MPRace3Win or MPRace3Lose, and from
  // 6 on nothing is sent. A negative streak would become a huge number in the cast and fail the
  // same test. The one bound serves both tables, so they have to stay equally long.
  const auto place = static_cast<size_t>(StreakManager::CurrentStreak());
  if (place < std::size(kWins)) Log::AnEvent(won ? kWins[place] : kLosses[place]);
}

std::string HiredHelp() {
  using enum eCarConsumables;
  // One digit for each kind, in this order: EngineTune and Nitrous alone give C1010. The digits
  // are told apart by place, so a new order would change what the text means.
  std::string text = "C";
  for (const eCarConsumables help : {EngineTune, PRAgent, Nitrous, Tyre})
    text += Player().IsConsumableActive(help) ? '1' : '0';
  return text;
}

}  // namespace

static void Complete(RaceSummary& race) {
  if (race.You.IsWinner) {
    RaceReCommon::ResetNags();
    RaceReCommon::ResetEventLoseTracking();
  }
  // Noted now because Reveal logs it later, when the profile may say something else.
  if (Info().IsOnlineEvent()) race.HiredHelp = HiredHelp();
  Player().RaceCompleted(race.You);
  CheckAchievements(race);  // with this race among those that he has won
}

static void Pay(RaceSummary& race) {
  PlayerProfile& player = Player();
  race.Reward = RaceReward::Of(*Info().CurrentEvent, race.You, Info().PromisedMultiplier);
  // The XP is read before the assignment replaces the reward, so it survives while the rest goes
  // back to its defaults.
  if (Info().IsOnlineEvent())
    race.Reward = {.XP = race.Reward.XP};  // cash and RP come from the league's bank
  // Has to come before RaceReward below, or the counters would be free to show the sum ahead of
  // Reveal.
  LockCounters(true);
  SendMetricsEndOfRaceEvent(race);
  // Daily battles and online races don't use up a tuned race, and the first test keeps the count
  // from going below 0.
  if (player.MechanicTuningRacesRemaining > 0 && !Info().IsDailyBattleEvent() && !Info().IsOnlineEvent())
    --player.MechanicTuningRacesRemaining;
  player.RaceReward(race.Reward.TotalCash(), race.Reward.Gold, race.Reward.XP);
  // After RaceReward, so that the total reported can include this race.
  SocialGamePlatformSelector::Instance().ReportScore(player.CashEarned,
                                                     Leaderboards::Entries::OverallEarnings);
  if (Info().IsOnlineEvent() && race.You.IsWinner && StreakManager::LastOpponentWasMysteryRacer())
    DerevADuradRewardsManager::Promise(1, StreakManager::CurrentLeague(), true);
  // From here on it is for high stakes alone, won or lost; the car won is the one that the
  // opponent drove.
  if (!Info().IsHighStakesEvent()) return;
  BoostNitrous::DoRaceReward(race.You.IsWinner);
  if (race.You.IsWinner) race.CarWon = CarDatabase::Instance().GetCarShortName(Info().OpponentCarDBKey);
}

// All at once: a won event can't be raced again for its prize, or for its story.
void RaceBooking::Book(RaceSummary& race) {
  // Tests and marks in one step, before anything is paid, so a second call returns without paying
  // again.
  if (std::exchange(race.IsBooked, true)) return;
  Complete(race);
  Pay(race);
  if (!race.You.IsWinner || !Info().IsCrewRaceEvent()) return;
  Player().Seen().StoryToTell = {StoryScene::RaceWon, race.You.EventID};
  // Complete has recorded the win by now, so the highest class can take it into account.
  RaceEventQuery::TakeUpCups(RaceEventQuery::HighestUnlockedClass());
}

void RaceBooking::Announce(RaceSummary& race) {
  // IsBooked isn't tested here, unlike in Reveal, so the order of this and Book is the caller's to
  // keep.
  if (std::exchange(race.IsAnnounced, true)) return;
  const Ref objectives = ObjectiveManager::Instance();
  VexaAdManager::Instance()->PrepareAdForDefaultInterstitialFlow(false);
  if (Info().IsDailyBattleEvent()) NotificationManager::Active().UpdateDailyRaceReminder();
  RaceReCommon::FirstCrewNag();
  if (race.You.IsWinner && Info().IsCrewRaceEvent()) objectives->ProgressTutorialSkipSet();
  objectives->RaceResultCheck(race.You.IsWinner, Info().IsOnlineEvent());
}

void RaceBooking::Reveal(RaceSummary& race) {
  // The exchange has to stay last. A call that comes before the booking, or with no active
  // profile, then leaves IsShown false, and a later call can still do the work.
  if (!race.IsBooked || !PlayerProfile::Active() || std::exchange(race.IsShown, true)) return;
  PlayerProfile& player = Player();
  const RaceEventData* event = Info().CurrentEvent;
  if (Info().IsOnlineEvent()) SendMetricsOfOnlineRace(race);
  // The event may be null here. Streaks are reported only until the player has completed one.
  if (event && event->IsZaduVadOvuzaEvent() && !player.Seen().MultiplayerTutorial_SuccessfullyCompletedStreak)
    SendMetricsOfFirstStreak(race.You.IsWinner);
  if (race.You.IsWinner) ++player.Offers().NumberOfRacesSinceLastAgentDealOpportunity;
  // This count stops at 0, and the next one at the configured number: with 3 it goes 1, 2, 3 and
  // stays there.
  if (player.RacesRemainingUntilNextFeatureCarCutscene > 0)
    --player.RacesRemainingUntilNextFeatureCarCutscene;
  if (player.RacesDoneForPostSuperNitrousDeal <
      AgentDealsDatabase::Instance().Configuration.RacesInTierBeforeSuperNitrousDeal)
    ++player.RacesDoneForPostSuperNitrousDeal;
  LockCounters(false);
  // Has to follow the general unlocking, which would undo it.
  if (Info().IsHighStakesEvent() && CommonUI::IfThere())
    CommonUI::Instance()->GetCashStats()->GoldLockedState(true);  // the boss has to say why it falls
}
