/*
 * Works out how fast online opponents should be and how hard a race against one will look.
 * GetAccessor keeps the settings of the current league in sAccessor; the player's ratio between 0
 * and 1 lies in his online record and is turned into a difficulty by those settings. From that
 * GetDifficulty makes a window of times near the car's quarter mile, and GetMatches spreads
 * opponents over it. Finished races and streaks are passed to the modifiers.
 */
#include "online/difficulty_manager.h"

#include <algorithm>

#include "cars/car_rules.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "data/multiplayer_database.h"
#include "online/multiplayer_utils.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"

using Rating = RaceEventDifficulty::Rating;

// ---- One league

DifficultySettingsAccessor::DifficultySettingsAccessor(DifficultySettings global,
                                                       DifficultySettingsSet league)
    : GlobalSettings(std::move(global)), LeagueSettings(std::move(league)) {
  mModifiers.push_back(std::make_unique<StreakDifficultyModifier>(GlobalSettings, LeagueSettings));
  mModifiers.push_back(std::make_unique<FalloffDifficultyModifier>(GlobalSettings, LeagueSettings));
}

float DifficultySettingsAccessor::DifficultyRatio() {
  return PlayerProfile::Active() ? Clamp01(Player().Online().MultiplayerDifficulty) : 0;
}

void DifficultySettingsAccessor::SetDifficultyRatio(float ratio) {
  if (PlayerProfile::Active()) Player().Online().MultiplayerDifficulty = Clamp01(ratio);
}

float DifficultySettingsAccessor::DifficultyValue() const {
  // A best banked streak of 3 still counts as a beginner's and 4 doesn't; a beginner gets the
  // fixed value, whatever his ratio.
  const bool isBeginner =
      PlayerProfile::Active() && Player().Online().BestEverMultiplayerWinStreakBanked <= 3;
  return isBeginner ? GlobalSettings.VeryFirstStreakDifficulty : DifficultyValueForRatio(DifficultyRatio());
}

float DifficultySettingsAccessor::DifficultyValueForRatio(float ratio) const {
  return Lerp(LeagueSettings.DifficultyMin, LeagueSettings.DifficultyMax, ratio);
}

void DifficultySettingsAccessor::OnMultiplayerFinishedRace(float raceTime, bool wonRace) {
  mHasCompletedRaceInStreak = true;
  ApplyModifiers(&DifficultyModifier::OnMultiplayerFinishedRace, raceTime, wonRace);
}

void DifficultySettingsAccessor::OnStreakFinished() {
  // The flag is cleared as it is read, so a streak without a finished race, or a second call,
  // doesn't reach the modifiers.
  if (std::exchange(mHasCompletedRaceInStreak, false)) ApplyModifiers(&DifficultyModifier::OnStreakFinished);
}

// ---- The one in which he races

DifficultySettingsAccessor& DifficultyManager::GetAccessor() {
  // A change of league replaces the accessor, which ends any reference to the former one and
  // forgets whether a race was finished in the streak.
  if (!sAccessor || sLeague != StreakManager::CurrentLeague()) {
    sLeague = StreakManager::CurrentLeague();
    sAccessor = AccessorForLeague(sLeague);
  }
  return *sAccessor;
}

std::unique_ptr<DifficultySettingsAccessor> DifficultyManager::AccessorForLeague(int league) {
  const DifficultySettings& global = MultiplayerDatabase::Instance().Configuration.DifficultySettings;
  DifficultySettingsSet set = global.ForLeague(league);
  // Without a race window the whole set goes back to its defaults, not just the window. GetMatches
  // takes a remainder by the window's size, so it must not be empty.
  if (set.RaceWindow.empty()) {
    set = {};
    set.RaceWindow = {0.1f, 0.15f, 0.2f, 0.25f, 0.3f, 0.35f, 0.4f, 0.45f, 0.5f, 0.55f, 0.6f};
  }
  return std::make_unique<DifficultySettingsAccessor>(global, std::move(set));
}

void DifficultyManager::OnProfileChanged() {
  sAccessor = nullptr;  // the settings have been read anew, and the streak was somebody else's
  if (PlayerProfile::Active() && std::exchange(Player().DifficultyNeedsReset, false))
    Player().Online().MultiplayerDifficulty = GlobalSettings().VeryFirstStreakDifficulty;
  GetAccessor().OnProfileChanged();
}

DifficultyManager::Window DifficultyManager::GetDifficulty() {
  const CarGaragePtr car = Player().GetCurrentCar();
  const float difficulty = Difficulty();
  // The adjustment can only shorten the time, by 0.3 seconds at most: -0.5 becomes -0.3, and 0.2
  // becomes 0.
  const float adjust = Clamp(car->TightLoopQuarterMileTimeAdjust, -0.3f, 0.0f);
  float perfectTime = car->TightLoopQuarterMileTime + adjust;
  if (perfectTime <= 0)
    perfectTime = CarPerformanceIndexCalculator::GetQMTimeForPPIndex(CarRules::Current().CarPPData,
                                                                     car->CurrentPPIndex);
  const float variance = EvaluateVarianceCurve(LeagueSettings(), perfectTime);
  // With a perfect time of 12, a variance of 1 and a difficulty of 0.5 the window runs from 11.5
  // to 12.5; at a difficulty of 1 it runs from 11 to 12.
  const float minTime = perfectTime - variance * difficulty;
  return {difficulty, perfectTime, minTime, minTime + variance, adjust};
}

// Level at each of its keys.
float DifficultyManager::EvaluateVarianceCurve(const DifficultySettingsSet& settings, float time) {
  std::vector<DifficultyKeyframe> keys = settings.VarianceCurve;
  if (keys.empty()) return 0;
  std::ranges::stable_sort(keys, {}, &DifficultyKeyframe::Time);
  // Finds the first key later than the time. Of keys with equal times the last one counts, and the
  // two keys used below always differ in time, so the interpolation has no empty span to divide
  // by.
  const auto after = std::ranges::upper_bound(keys, time, {}, &DifficultyKeyframe::Time);
  if (after == keys.begin()) return keys.front().Variance;
  if (after == keys.end()) return keys.back().Variance;
  const DifficultyKeyframe& before = after[-1];
  // Keys (10, 0.4) and (14, 0.8) at time 11 give u = 0.25, which is eased to 0.15625, and so a
  // variance of 0.4625.
  const float u = InverseLerp(before.Time, after->Time, time);
  return Lerp(before.Variance, after->Variance, 3 * u * u - 2 * u * u * u);
}

std::vector<float> DifficultyManager::GetMatches(int count) {
  std::vector<float> times(static_cast<size_t>(std::max(count, 0)), ForcedReplayTime);
  if (ForceReplayTime) return times;
  const Window window = GetDifficulty();
  const std::vector<float>& points = LeagueSettings().RaceWindow;
  // In a window from 11.5 to 12.5 the point 0.1 gives 11.6. With more opponents than points the
  // list of points starts again; the shuffle then hides the order.
  for (size_t i = 0; i < times.size(); ++i)
    times[i] = window.minTime + std::abs(window.minTime - window.maxTime) * points[i % points.size()];
  GameRandom().Shuffle(times);
  return times;
}

// ---- How hard a race against somebody will be

Rating DifficultyManager::GetDifficultyForDeltaTime(float deltaTime) {
  const DifficultySettingsSet& settings = LeagueSettings();
  if (deltaTime >= settings.DifficultyRatingExtreme) return Rating::Extreme;
  if (deltaTime >= settings.DifficultyRatingDifficult) return Rating::Difficult;
  return deltaTime >= settings.DifficultyRatingChallenging ? Rating::Challenging : Rating::Easy;
}

float DifficultyManager::GetConsumableTimeBonus() {
  static constexpr std::pair<eCarConsumables, float> kBonuses[] = {{eCarConsumables::EngineTune, 0.15f},
                                                                   {eCarConsumables::Tyre, 0.08f},
                                                                   {eCarConsumables::Nitrous, 0.12f}};
  // Bonuses add up: with all three active it is 0.35 seconds.
  float bonus = 0;
  for (const auto& [consumable, seconds] : kBonuses)
    if (PlayerProfile::Active()->IsConsumableActive(consumable)) bonus += seconds;
  return bonus;
}

// With the fake help of a test, any that fits the car makes a race easy.
static bool DoesHelpCount(const PlayerProfile& player) {
  return player.IsConsumableActive(eCarConsumables::EngineTune) ||
         player.IsConsumableActive(eCarConsumables::Tyre) ||
         (player.IsConsumableActive(eCarConsumables::Nitrous) &&
          player.GetUpgradeLevelFitted(eUpgradeType::NITROUS) >= 1);
}

Rating DifficultyManager::GetOnlineRating(float opponentTime) {
  const PlayerProfile& player = *PlayerProfile::Active();
  const float expected = CarPerformanceIndexCalculator::GetQMTimeForPPIndex(
      CarRules::Current().CarPPData, player.GetCurrentCar()->CurrentPPIndex);
  const Rating rating = GetDifficultyForDeltaTime(expected - opponentTime);
  if (rating <= Rating::Challenging && MultiplayerUtils::FakeAComsumableActive)
    return DoesHelpCount(player) ? Rating::Easy : Rating::Difficult;
  const float bonus = GetConsumableTimeBonus();
  // The bonus comes off the opponent's advantage: an expected 12.4 against his 12.0 makes 0.4, and
  // an active tyre leaves 0.32. The lower of the two ratings is kept.
  return bonus > 0 ? std::min(rating, GetDifficultyForDeltaTime(expected - opponentTime - bonus)) : rating;
}
