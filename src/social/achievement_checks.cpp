/*
 * Tests whether achievements have been earned and reports them to the social platform. Spending
 * and newly given cars arrive through profile events hooked up at start; the other checks are
 * called directly. After a race the first check reports the time, then judges the driving, the win
 * and the career, using the results tracker's two records. Almost every test ends in ReportIf,
 * which keeps no memory, so an achievement that still holds is reported again at the next check.
 */
#include "social/achievement_checks.h"

#include <algorithm>
#include <set>

#include "economy/arrival_manager.h"
#include "engine/base/at_start.h"
#include "engine/base/lists.h"
#include "handover/guidance.h"
#include "profile/player_profile_manager.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "social/social_game_platform_selector.h"

namespace {

using enum Achievements::Entries;
using Entry = Achievements::Entries;

constexpr std::pair<std::string_view, Entry> kManufacturers[] = {{"id_dodge", BuyDodge},
                                                                 {"id_chevrolet", BuyChevrolet},
                                                                 {"id_plymouth", BuyPlymouth},
                                                                 {"id_pontiac", BuyPontiac}};
constexpr std::string_view kStallards[] = {"FordShelbyMustangGT350R", "FordMustangGT390",
                                           "FordShelbyMustangGT500"};
constexpr std::string_view kSaetta = "LanciaStratos";

// One row ties a tier to the event that ends its crew leader and to its three achievements.
// CheckWin uses the event's number, CheckCareer the tier.
struct TierAchievements {
  eCarTier Tier;
  int LeadersLastEvent;
  Entry Leader, Half, All;
};
// The last row's leader earns BeatAllCrewLeaders. Only the win in that event is tested, not
// whether the other leaders were beaten.
constexpr TierAchievements kTiers[] = {{eCarTier::TIER_1, 5383, BeatTier1CrewLeader, HalfTier1, AllTier1},
                                       {eCarTier::TIER_2, 4273, BeatTier2CrewLeader, HalfTier2, AllTier2},
                                       {eCarTier::TIER_3, 10133, BeatTier3CrewLeader, HalfTier3, AllTier3},
                                       {eCarTier::TIER_4, 20133, BeatTier4CrewLeader, HalfTier4, AllTier4},
                                       {eCarTier::TIER_5, 30133, BeatAllCrewLeaders, HalfTier5, AllTier5}};

void ReportIf(bool isEarned, Entry achievement) {
  if (isEarned) SocialGamePlatformSelector::Instance().ReportAchievement(achievement);
}

void CheckDriving(const RaceEventData& event, const RaceResultsData& you) {
  // Only races that are not half a mile count, and the time has to be under 10 seconds: 9.99 earns
  // it, 10 does not.
  ReportIf(!event.IsHalfMile && you.RaceTime < 10, Beat10SecQuarter);
  ReportIf(you.SpeedWhenCrossingFinishLine >= 130, Reach130);
  // At least three gear changes are needed, all of them optimal: 3 of 3 counts, 2 of 2 does not.
  ReportIf(you.NumberOfChanges > 2 && you.NumberOfOptimalChanges == you.NumberOfChanges, PerfectShift);
}

// Relies on the caller having established the win; nothing here compares the times.
void CheckWin(const RaceEventData& event, const RaceResultsData& you, bool usingFlipColor) {
  ReportIf(you.FinishGear == 1, WinInFirstGear);
  for (const TierAchievements& tier : kTiers) ReportIf(event.EventID == tier.LeadersLastEvent, tier.Leader);
  ReportIf(usingFlipColor && !event.IsDailyBattle(), WinWithFlipPaint);
  ReportIf(Player().CurrentlySelectedCarDBKey() == kSaetta, WinWithStratos);
}

void CheckCareer() {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  if (!career) return;
  for (const TierAchievements& tier : kTiers) {
    const int events = career->GetTierEvents(tier.Tier)->NumEvents();
    const int completed = Player().GetNumEventsCompleted(tier.Tier);
    // Integer division rounds the half down: in a tier of 9 events, 4 completed are enough.
    ReportIf(completed >= events / 2, tier.Half);
    ReportIf(completed >= events, tier.All);
  }
}

void ReportTime(const RaceEventData& event, float seconds) {
  // Lessons, daily battles and high stakes events stay off the leaderboards, though their
  // achievements are still checked. The board is chosen by the current car's tier and the length
  // of the race.
  if (Ask::IsInLesson() || event.IsDailyBattle() || event.IsHighStakesEvent()) return;
  SocialGamePlatformSelector::Instance().ReportScore(
      SocialGamePlatformSelector::ConvertTimeForGamePlatform(seconds),
      Leaderboards::GetLeaderboardForRace(Player().GetCurrentCar()->GetBaseCarTier(), event.IsHalfMile));
}

}  // namespace

AT_START {
  PlayerProfile::CashWasSpent.Add(&AchievementChecks::CheckForCashSpentAchievement);
  PlayerProfile::GoldWasSpent.Add(&AchievementChecks::CheckForGoldSpentAchievement);
  PlayerProfile::PlayerGivenCar.Add(+[](const PlayerGivenCarEventArgs&) {
    // The check reads the player's cars, so a car given while there is no profile manager or no
    // active profile is passed over.
    if (PlayerProfileManager::IfThere() && PlayerProfile::Active())
      AchievementChecks::CheckForCarsOwnedAchievements();
  });
}

// Compares just the amount that the event passes in and adds nothing up here. Exactly 5,000,000 is
// enough.
void AchievementChecks::CheckForCashSpentAchievement(int cashSpent) {
  ReportIf(cashSpent >= 5'000'000, BigSpender);
}

void AchievementChecks::CheckForGoldSpentAchievement(int goldSpent) {
  ReportIf(goldSpent >= 250, Spendgold);
}

// ---- In the garage

void AchievementChecks::CheckForAllUpgradesAchievement() {
  ReportIf(IsCarInstanceFullyUpgraded(*Player().GetCurrentCar()), FullyUpgradeACar);
}

bool AchievementChecks::IsCarInstanceFullyUpgraded(const CarGarageInstance& car) {
  constexpr int kTypes = static_cast<int>(eUpgradeType::NUM_UPGRADETYPES);
  int levels = 0;
  for (int number = 0; number < kTypes; ++number) {
    const auto type = static_cast<eUpgradeType>(number);
    // An upgrade on order counts as one more level, so the car can qualify before delivery. The
    // levels of all types are added and compared with the full total: with, say, 10 types of 5
    // levels the sum has to be 50, and 49 fitted with one on order reaches it.
    levels += car.StatusOf(type).levelOwned + ArrivalManager::Instance().isUpgradeOnOrder(car.CarDBKey, type);
  }
  return levels == kTypes * CarUpgradeData::NUM_UPGRADE_LEVELS;
}

void AchievementChecks::CheckForRemoveAllRustAchievement(int bodyStage, bool hadRust) {
  constexpr int kLastRustStage = 1;
  // The car must have had rust and be past stage 1: stage 2 counts, stage 1 does not, and a car
  // that never had rust earns nothing.
  ReportIf(hadRust && bodyStage > kLastRustStage, RemoveAllRust);
}

void AchievementChecks::ReportColourChangeAchievement() {
  ReportIf(true, ChangeColor);
}
void AchievementChecks::ReportGoldPlatedAchievement() {
  ReportIf(true, GoldPlated);
}
void AchievementChecks::ReportUseMechanicAchievement() {
  ReportIf(true, UseMechanic);
}

// ---- At the dealer's

// Cars also come by truck, as prizes and from beaten bosses.
std::string AchievementChecks::CheckForManufacturerAchievement(const std::string& manufacturerID) {
  // Searches by the first half of each pair. A maker without an achievement returns an empty name;
  // the others are reported and return the achievement's category name.
  const auto* found =
      std::ranges::find(kManufacturers, manufacturerID, &std::pair<std::string_view, Entry>::first);
  if (found == std::end(kManufacturers)) return "";
  ReportIf(true, found->second);
  return Achievement(found->second).CategoryIDName();
}

void AchievementChecks::CheckForFordMustangAchievement(const std::string& carKey) {
  // The whole key has to match one of the listed cars; part of a name is not enough.
  ReportIf(IsAmong(carKey, kStallards), BuyFordMustang);
}

void AchievementChecks::CheckForCarsOwnedAchievements() {
  std::set<eCarTier> tiers;
  // The set keeps each tier once, so ten cars of one tier count as one.
  for (const CarGaragePtr& car : Player().CarsOwned) tiers.insert(car->GetBaseCarTier());
  ReportIf(tiers.size() >= 4, BuyCarFrom4Tiers);
  // Cars on order count here, but not for the tiers above: 15 owned and 3 on order make 18.
  ReportIf(std::ssize(Player().CarsOwned) + ArrivalManager::Instance().HowManyCarsAreOnOrder() >= 18,
           Own18Cars);
}

void AchievementChecks::ReportSpeedupDeliveryAchievement() {
  ReportIf(true, SpeedUpDelivery);
}

// ---- After a race

void AchievementChecks::CheckForRaceEndAchievementsAndLeaderboards(bool usingFlipColor) {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // Both results, the event and an active profile are needed, as everything below reads them.
  if (!event || !RaceResultsTracker::You() || !RaceResultsTracker::Them || !PlayerProfile::Active()) return;
  const RaceResultsData& you = *RaceResultsTracker::You();
  ReportTime(*event, you.RaceTime);
  CheckDriving(*event, you);
  // Time and driving are judged even after a defeat. Equal times are no win.
  if (you.RaceTime < RaceResultsTracker::Them->RaceTime) CheckWin(*event, you, usingFlipColor);
  CheckCareer();
}

void AchievementChecks::CheckForMarginAchievements() {
  if (!RaceResultsTracker::You() || !RaceResultsTracker::Them) return;
  // Negative means that the player finished first. A value of -1.2 is a win by a second, -0.005 a
  // win by a hundredth, 0.004 a narrow defeat, and 0 earns none of them.
  const float behind = RaceResultsTracker::You()->RaceTime - RaceResultsTracker::Them->RaceTime;
  ReportIf(behind < -1, WinByASecond);
  // Compared as a double: the float nearest to -0.01 lies slightly above it and still counts. In
  // the test for a defeat, 0.01f is compared with itself as a float and does not.
  ReportIf(behind < 0 && static_cast<double>(behind) > -0.01, WinByPoint01);
  ReportIf(behind > 0 && behind < 0.01f, LoseByPoint01);
}
