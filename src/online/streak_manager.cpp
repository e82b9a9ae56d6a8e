/*
 * Counts the player's online wins in a league, holds the cash and cards they bring, and reports
 * the end of a streak to the metrics. UpdateStreak runs after a race and fills the banks; BankIt
 * then pays them out, or LoseStreak empties them. All state is static and shared, so order
 * matters: a report reads the count, the banks and the list of races, and has to go out before a
 * reset clears them. Prizes and prices come from the configuration's tables, scaled for the tier
 * of the player's present car.
 */
#include "online/streak_manager.h"

#include "core/metrics_log.h"
#include "data/multiplayer_database.h"
#include "economy/consumables_manager.h"
#include "economy/derev_a_durad_rewards_manager.h"
#include "economy/extension_methods.h"
#include "economy/rp_bonus_manager.h"
#include "engine/base/lists.h"
#include "handover/online.h"
#include "online/difficulty_manager.h"
#include "online/network_replay_manager.h"
#include "online/rp_calculator.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_results_tracker.h"

namespace {

// The member pointer says which of the tier's multipliers is read. A tier beyond the table gets 1,
// which leaves prizes and prices as they are.
float MultiplierFor(eCarTier tier, float PerTierStreakInfo::* multiplier) {
  const PerTierStreakInfo* info = StreakManager::PerTierStreakInfo(tier);
  return info ? info->*multiplier : 1;
}

eCarTier CurrentTier() {
  return Player().GetCurrentCar()->CurrentTier;
}

// The fraction is cut off before the rounding: 1234 at 1.5 is 1851, which becomes 1850.
int InTens(int cash, float multiplier) {
  return ExtensionMethods::RoundToNearest10(TruncateToInt(static_cast<float>(cash) * multiplier));
}

template <class Prize>
int SumOfLeagueUpTo(int position, Prize prize) {
  // Position 8 is the third race of silver: 8 - 8 % 6 = 6, so races 6, 7 and 8 are summed and
  // nothing of bronze.
  int sum = 0;
  for (int race = position - position % StreakManager::RacesPerLeague; race <= position; ++race)
    sum += prize(race);
  return sum;
}

int RPBank() {
  return NetworkReplayManager::Instance().GetCurrentRPBank(false);
}

int RPBonusPercent() {
  return RoundToInt(RPBonusManager::NavBarValue());
}

// Above 0 when the player's car is the stronger one: 450 against 420 gives 30. It is 0 when either
// result is missing.
int LastPPDifference() {
  const auto &you = RaceResultsTracker::You(), &them = RaceResultsTracker::Them;
  return you && them ? you->PerformancePotential - them->PerformancePotential : 0;
}

}  // namespace

const StreakData& StreakManager::StreakData() {
  return MultiplayerDatabase::Instance().Configuration.StreakData;
}

std::string StreakManager::LeagueName(int league) {
  constexpr const char* kNames[] = {"Bronze", "Silver", "Gold"};
  // std::ssize is signed, so a negative league fails the first test instead of turning into a huge
  // index. League 3 gives "<unknown league 3>".
  return league >= 0 && league < std::ssize(kNames) ? kNames[league] : Format("<unknown league {0}>", league);
}

std::string StreakManager::GetLeagueLetter() {
  return OfLeague(sCurrentLeague, "B", "S", "G");
}

// ---- Prizes and prices

StreakPrize StreakManager::PrizeAt(int position) {
  const StreakPrize* prize = ItemAt(StreakData().StreakPrizes, position);
  return prize ? *prize : StreakPrize();
}

const PerTierStreakInfo* StreakManager::PerTierStreakInfo(eCarTier tier) {
  return ItemAt(StreakData().PerTierStreakInfos, static_cast<int>(tier));
}

float StreakManager::RPMultiplierForTier(eCarTier tier) {
  // The leading :: is needed: within the class, PerTierStreakInfo is the function, which hides the
  // type of that name.
  return MultiplierFor(tier, &::PerTierStreakInfo::RPMultiplier);
}

float StreakManager::GetConsumableCostMultiplierForTier(eCarTier tier) {
  return MultiplierFor(tier, &::PerTierStreakInfo::ConsumableCostMultiplier);
}

int StreakManager::CashPrizeForStreakPosition(int tripleStreakPosition) {
  return InTens(CashBonus(tripleStreakPosition),
                MultiplierFor(CurrentTier(), &::PerTierStreakInfo::CashMultiplier));
}

// Each race is rounded to tens before it is added, so the total equals the sum of the single
// prizes.
int StreakManager::AccumulatedCashPrizeForStreakPosition(int tripleStreakPosition) {
  return SumOfLeagueUpTo(tripleStreakPosition, CashPrizeForStreakPosition);
}

int StreakManager::AccumulatedRPPrizeForStreakPosition(int tripleStreakPosition) {
  return SumOfLeagueUpTo(tripleStreakPosition, [](int race) {
    return RPCalculator::CalculateRP(static_cast<float>(RPPrize(race)), RPMultiplierForTier(CurrentTier()),
                                     1);
  });
}

int StreakManager::RefreshCostCash() {
  // The row is null when the table is empty. Then, or while there is an online objective, a new
  // list is free.
  const PlayerListRefreshCost* cost = ItemAt(StreakData().PlayerListRefreshCosts, sRefreshCount);
  if (!cost || Ask::HasOnlineObjective()) return 0;
  return InTens(cost->Cash, GetConsumableCostMultiplierForTier(CurrentTier()));
}

void StreakManager::UpdateRefreshCost() {
  // Moves on only while there is a next row, so the price stays at the last one: with three rows
  // the count goes 0, 1, 2 and remains 2.
  if (ItemAt(StreakData().PlayerListRefreshCosts, sRefreshCount + 1)) ++sRefreshCount;
}

// ---- Going on, and ending

void StreakManager::UpdateStreak(bool isWinner) {
  Player().Online().KickedOutOfLeague = 0;  // he has had his race there
  if (LastOpponentWasMysteryRacer()) RacedMysteryRacerThisStreak = true;
  // Noted before the count goes up, so the first race is entry 0. The check covers the list that
  // is still empty before the first reset, and a count that has reached 6.
  if (ItemAt(sMetricsRaceStreakData, sCurrentStreak))
    sMetricsRaceStreakData[static_cast<size_t>(sCurrentStreak)] = {isWinner ? "W" : "L", LastPPDifference(),
                                                                   RPBank()};
  if (!isWinner) return;
  // Set anew, not added to, and before the count goes up. On the third win in silver the position
  // is 2 + 1 * 6 = 8, so the bank becomes the prizes of 6, 7 and 8, all at the present car's
  // multiplier. The cards are added race by race instead.
  sCashBank = AccumulatedCashPrizeForStreakPosition(CurrentTripleStreak());
  sCardsBank += CardBonus();
  // The sixth win ends the streak without banking it: the event goes out here, and again when
  // BankIt pays.
  if (++sCurrentStreak != RacesPerLeague) return;
  SendMetricsOfWinnings("2");
  Player().Seen().MultiplayerTutorial_SuccessfullyCompletedStreak = true;
  SendStreakEndedEvent(eStreakResult::Won);
}

void StreakManager::BankIt() {
  // Comes before ResetOpponentsList, which sets the list of races back to "NA". After six wins the
  // report has gone out already, and this one is dropped.
  UpdateMetricsOnBankit();
  if (NoStreak()) return;
  sHasBanked = true;
  sLastStreakResult = eStreakResult::Won;
  PlayerProfile& player = Player();
  ++player.Online().TotalMultiplayerStreaksCompleted;
  player.Online().BestEverMultiplayerWinStreakBanked = std::max(
      player.Online().BestEverMultiplayerWinStreakBanked, player.Online().BestEverMultiplayerWinStreak);
  player.AddCash(sCashBank);
  DerevADuradRewardsManager::Promise(sCardsBank, sCurrentLeague, false);
  ResetOpponentsList();
  Handover::StreakOver();
  SendStreakEndedEvent(eStreakResult::Won);
}

// After the bank: he pays with them.
void StreakManager::RemoveCardsFromBank(int count) {
  // Promise gets the whole number that is left, not the difference: 2 taken from 5 promises 3.
  sCardsBank -= count;
  DerevADuradRewardsManager::Promise(sCardsBank, sCurrentLeague, false);
}

void StreakManager::LoseStreak(int rpBanked) {
  // First of all, since the resets below clear the count and the races that it reports. Cash and
  // cards go in as 0 because they are lost; RP that were kept count as bloggerUsed.
  SendMetricsStreakEndedEvent("0", sCurrentStreak, rpBanked, RPBonusPercent(), 0, 0, rpBanked != 0);
  ++Player().Online().TotalMultiplayerStreaksLost;
  ResetStreak();
  ResetBank();
  ResetOpponentsList();
  sLastStreakResult = eStreakResult::Lost;
  SendStreakEndedEvent(eStreakResult::Lost);
}

void StreakManager::ResetStreak() {
  sLastStreak = std::exchange(sCurrentStreak, 0);
  // Lets the next streak send its own report.
  sHasSentEndOfStreakEvent = false;
  ResetMetricsRaceData();
}

void StreakManager::ResetBank() {
  ResetStreak();
  sCashBank = sCardsBank = 0;
  sHasBanked = RacedMysteryRacerThisStreak = false;
  NetworkReplayManager::Instance().ResetBank();
  Handover::StreakOver();
}

void StreakManager::BeginAnew() {
  ResetBank();
  ResetOpponentsList();
  // BankIt and LoseStreak leave the refresh price where it is; here it starts again from the first
  // row.
  ResetRefreshCost();
}

void StreakManager::ResetOpponentsList() {
  DifficultyManager::OnStreakFinished();
  ResetMetricsRaceData();
  Opponents.clear();
  // Cleared together with the list, as they may share its objects; LastOpponentWasMysteryRacer is
  // false from here on until both are set again.
  MysteryRacer = LastOpponentRaced = nullptr;
}

void StreakManager::SetDefeated(int index, bool value) {
  // An index outside the list is ignored. The opponent is shared, so whoever else holds the object
  // sees the change.
  if (const Opponent* opponent = ItemAt(Opponents, index)) (*opponent)->Defeated = value;
}

// ---- Metrics

void StreakManager::ResetMetricsRaceData() {
  sMetricsRaceStreakData.assign(RacesPerLeague, {"NA", 0, 0});
}

void StreakManager::UpdateMetricsOnBankit() {
  if (NoStreak()) return;
  if (ItemAt(sMetricsRaceStreakData, sCurrentStreak - 1)) {
    // With three wins, entry 2 turns from "W" to "B" and takes the RP of the server's response,
    // and entries 3 to 5 become "NA". That also wipes an "L" which a loss after the third win has
    // left in entry 3.
    const auto last = sMetricsRaceStreakData.begin() + sCurrentStreak - 1;
    *last = {"B", LastPPDifference(), NetworkReplayManager::Instance().Response.deltaRP};
    std::fill(last + 1, sMetricsRaceStreakData.end(), MetricsRaceStreakData{"NA", 0, 0});
  }
  SendMetricsOfWinnings("1");
}

void StreakManager::SendMetricsOfWinnings(const std::string& streakResult) {
  SendMetricsStreakEndedEvent(streakResult, sCurrentStreak, RPBank(), RPBonusPercent(), sCashBank, sCardsBank,
                              false);
}

void StreakManager::SendMetricsStreakEndedEvent(const std::string& streakResult, int streakRaceCount,
                                                int rpInStreak, int rpBonus, int cashInStreak,
                                                int cardsInStreak, bool bloggerUsed) {
  // Only the first report of a streak gets through; ResetStreak opens the way again.
  if (std::exchange(sHasSentEndOfStreakEvent, true)) return;
  std::map<Parameters, std::string> data = {
      {Parameters::Result, streakResult},
      {Parameters::RaceCount, std::to_string(streakRaceCount)},
      {Parameters::PlayerCar, Player().GetCurrentCar()->CarDBKey},
      {Parameters::RPStreakDelta, std::to_string(rpInStreak)},
      {Parameters::RPBonus, std::to_string(rpBonus)},
      {Parameters::WinningsCash, std::to_string(cashInStreak)},
      {Parameters::WinningsCards, std::to_string(cardsInStreak)},
      {Parameters::RacedMysteryRacer, RacedMysteryRacerThisStreak ? "1" : "0"},
      {Parameters::BloggerUsed, bloggerUsed ? "1" : "0"}};
  // Races count from 1 in the names, from "Race1PPDelta" to "Race6Result". Parameters must have
  // all three names for each race in the list, so a longer league needs more of them.
  for (int number = 1; const MetricsRaceStreakData& race : sMetricsRaceStreakData) {
    const auto parameter = [&](const char* what) {
      return EnumFromName<Parameters>(Format("Race{0}{1}", number, what)).value();
    };
    data[parameter("PPDelta")] = std::to_string(race.PPDifference);
    data[parameter("RPDelta")] = std::to_string(race.RPDelta);
    data[parameter("Result")] = race.Result;
    ++number;
  }
  Log::AnEvent(Events::WinStreakComplete, data);
}
