/*
 * Books the outcome of a race and answers what the player has achieved in events, tiers and days.
 * RaceCompleted leads the way: it records speed and times, then either counts an online race and
 * stops, or counts the race for player and car and passes a win on to AddEventCompleted. Tier data
 * sits in arrays of five that are reached through bounds-checked helpers. The daily counters are
 * brought up to date when they are asked for, so some of the getters change the profile.
 */
#include <algorithm>

#include "core/wait_clock.h"
#include "engine/base/lists.h"
#include "handover/guidance.h"
#include "handover/results.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/xp_database.h"
#include "race/boss_events.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"

// ---- The end of a race

void PlayerProfile::RaceCompleted(const RaceResultsData& results) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const RaceEventData* event = race.CurrentEvent;
  if (!event) return;  // a test run
  // Test runs have left by now, but lessons and online races do count here.
  RacesSinceLastInactivityReward++;
  const bool isTutorial = Ask::IsInLesson();
  const CarGaragePtr car = GetCurrentCar();
  if (!isTutorial && !race.IsDailyBattleEvent() && !event->IsHighStakesEvent()) {
    car->TopSpeedAttained = std::max(car->TopSpeedAttained, results.TopRaceSpeedMPH);
    RegisterTime(*event, results.RaceTime);
  }
  Handover::Results.JustFettledEngines =
      GetMechanicServicesAvailable() && !race.IsDailyBattleEvent() && !race.IsOnlineEvent();
  if (Handover::Results.JustFettledEngines) MechanicFettledRaces++;

  if (race.IsOnlineEvent()) {
    ConsumeRacesLeft(1);
    // Has to come before the counting below, because it clears the counters on a new day and would
    // wipe out this race.
    UpdateOnlineRacesWonToday();
    ConsecutiveOnlineWins = results.IsWinner ? ConsecutiveOnlineWins + 1 : 0;
    (results.IsWinner ? Online().OnlineRacesWon : Online().OnlineRacesLost)++;
    (results.IsWinner ? Online().OnlineRacesWonToday : Online().OnlineRacesLostToday)++;
    // Online races stay out of RacesEntered, the car's own counts and the events completed.
    return;
  }
  if (!isTutorial) {
    RacesEntered++;
    if (results.IsWinner) RacesWon++;
    // Daily battles count for the player but not for the car.
    if (!race.IsDailyBattleEvent()) {
      car->RacesAttempted++;
      if (results.IsWinner) car->RacesWon++;
    }
  }
  if (results.IsWinner) AddEventCompleted(event->EventID);
}

void PlayerProfile::RaceReward(int cash, int gold, int xp) {
  AddCash(cash);
  AddGold(gold);
  XPDatabase::Instance().AddPlayerXP(xp);
}

void PlayerProfile::RaceRewardNewRank(int newRank) {
  // The old rank has to be kept before it is overwritten: going from 120 to 95 leaves 120 as the
  // previous one.
  PreviousPlayerWorldRank = PlayerWorldRank;
  PlayerWorldRank = newRank;
}

// ---- Best times

static void Improve(float& best, float seconds) {
  // A best of 0 means that there is no time yet. From 0, a run of 12.5 is taken, then 13 is
  // ignored and 12.1 replaces it.
  if (best == 0 || seconds < best) best = seconds;
}
void PlayerProfile::RegisterTime(const RaceEventData& event, float seconds) {
  event.IsHalfMile ? RegisterHalfMileTime(seconds) : RegisterQuarterMileTime(seconds);
}
void PlayerProfile::RegisterQuarterMileTime(float seconds) {
  Improve(BestOverallQuarterMileTime, seconds);
  Improve(GetCurrentCar()->BestQuarterMileTime, seconds);
}
void PlayerProfile::RegisterHalfMileTime(float seconds) {
  Improve(BestOverallHalfMileTime, seconds);
  Improve(GetCurrentCar()->BestHalfMileTime, seconds);
}
float PlayerProfile::BestTime() const {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // Without a current event, this is the quarter mile time.
  return event && event->IsHalfMile ? BestOverallHalfMileTime : BestOverallQuarterMileTime;
}

// ---- Events that were won

static void AddSorted(std::vector<int>& ids, int id) {
  const auto place = std::ranges::lower_bound(ids, id);
  // Adds an id once and keeps the order: 5 put into 2, 9 gives 2, 5, 9, and a second 5 changes
  // nothing.
  if (place == ids.end() || *place != id) ids.insert(place, id);
}

void PlayerProfile::AddEventCompleted(int eventID) {
  // Tutorial races and those that win a car belong to no category, and aren't found.
  const RaceEventData* event = RaceEventDatabase::Instance().GetEventByEventIndex(eventID);
  const bool isFeature = event && event->IsFeatureCarEvent();
  // A second win would raise the tier's count again. Feature races pass, as FeatureRaceWon has to
  // hear of each win.
  if (!isFeature && IsAmong(eventID, EventsCompleted)) return;
  if (event && !Ask::IsInLesson() && !RaceEventInfo::Instance().IsHighStakesEvent()) {
    // Repeatable events leave no trace, neither in the tier's count nor among the completed ones.
    if (event->IsRepeatableEvent()) return;
    if (isFeature) return FeatureRaceWon(eventID);
    SetNumEventsCompleted(event->Tier, GetNumEventsCompleted(event->Tier) + 1);
  }
  AddSorted(EventsCompleted, eventID);
}

int PlayerProfile::GetNumBossesBeaten() const {
  // Searches from the highest tier down, so the answer is the highest final boss beaten, not a
  // tally. If just the third one is among the events, it is 3.
  for (size_t tier = BossEvents::FinalBossEvents.size(); tier > 0; tier--)
    if (IsAmong(BossEvents::FinalBossEvents[tier - 1], EventsCompleted)) return static_cast<int>(tier);
  return 0;
}

// ---- What each tier has

template <class List>
static auto* Of(List& list, eCarTier tier) {
  // A negative tier turns into a huge number here, so the one comparison below catches both ends.
  const auto place = static_cast<size_t>(tier);
  return place < list.size() ? &list[place] : nullptr;
}
template <class T, class Otherwise>
static T ValueOf(const std::array<T, 5>& list, eCarTier tier, const Otherwise& otherwise) {
  const T* value = Of(list, tier);
  // Otherwise has its own type so that a literal such as "None" can be passed and becomes a T
  // here.
  return value ? *value : otherwise;
}
template <class T>
static void SetValue(std::array<T, 5>& list, eCarTier tier, const T& value) {
  if (T* old = Of(list, tier)) *old = value;
}

int PlayerProfile::GetNumEventsCompleted(eCarTier tier) const {
  return ValueOf(EventsCompletedInTier, tier, 0);
}
void PlayerProfile::SetNumEventsCompleted(eCarTier tier, int count) {
  SetValue(EventsCompletedInTier, tier, count);
}
BossChallengeStateEnum PlayerProfile::GetBossChallengeState(eCarTier tier) const {
  // A tier out of range gets the state of the first one.
  return ValueOf(BossChallengeState, tier, BossChallengeState[0]);
}
void PlayerProfile::SetBossChallengeState(eCarTier tier, BossChallengeStateEnum state) {
  SetValue(BossChallengeState, tier, state);
}
std::string PlayerProfile::GetTargetCarModelForCarSpecificEvents(eCarTier tier) const {
  return ValueOf(CarSpecificEventTarget, tier, "None");
}
void PlayerProfile::SetTargetCarModelForCarSpecificEvents(eCarTier tier, const std::string& carDBKey) {
  SetValue(CarSpecificEventTarget, tier, carDBKey);
}
std::string PlayerProfile::GetTargetManufacturerForManufacturerEvents(eCarTier tier) const {
  return ValueOf(ManufacturerSpecificEventTarget, tier, "None");
}
void PlayerProfile::SetTargetManufacturerForManufacturerEvents(eCarTier tier,
                                                               const std::string& manufacturerID) {
  SetValue(ManufacturerSpecificEventTarget, tier, manufacturerID);
}
bool PlayerProfile::HasBoughtSuperNitrousForTier(eCarTier tier) const {
  return ValueOf(SuperNitrousPurchased, tier, false);
}
void PlayerProfile::SetSuperNitrousPurchaseForTier(eCarTier tier, bool purchased) {
  SetValue(SuperNitrousPurchased, tier, purchased);
}

// ---- Days: each is a wait for the next one, so nobody turns the clock to it

static int Today() {
  return WaitClock::Now().DayOfYear();
}
static bool IsYesterday(int day) {
  // On day 1 both 365 and 366 pass for yesterday, so a streak outlives the end of a leap year too.
  return day + 1 == Today() || (Today() == 1 && day > 364);
}

int PlayerProfile::NumDailyBattleEventsAvailable() {
  constexpr int kDailyBattles = 3;
  // Two battles done yesterday leave 3 for today; two done today leave 1.
  if (DailyBattleLastEventDayOfYear != Today()) DailyBattlesDoneToday = 0;
  return kDailyBattles - DailyBattlesDoneToday;
}
int PlayerProfile::NumDailyBattlesInARow() {
  // Gives the days in a row before today, so today's battle is taken off. After battles on days 40
  // and 41, day 42 gives 2, both before its battle and after it, while a first look on day 43 or
  // later gives 0 if day 42 was left out.
  if (DailyBattleLastEventDayOfYear == Today()) return DailyBattlesInARow - 1;
  if (!IsYesterday(DailyBattleLastEventDayOfYear)) DailyBattlesInARow = 0;
  return DailyBattlesInARow;
}
void PlayerProfile::DoDailyBattle() {
  // Only the first battle of a day lengthens the streak. This relies on both getters above having
  // been asked earlier that day, since once the day is set below they no longer clear old counts.
  if (DailyBattlesDoneToday == 0) DailyBattlesInARow++;
  DailyBattleLastEventDayOfYear = Today();
  DailyBattlesDoneToday++;
}
void PlayerProfile::UpdateOnlineRacesWonToday() {
  if (Online().LastOnlineRace.DayOfYear() != Today())
    Online().OnlineRacesWonToday = Online().OnlineRacesLostToday = 0;
  // Set after the comparison, which needs the day of the race before this one.
  Online().LastOnlineRace = WaitClock::Now();
}
