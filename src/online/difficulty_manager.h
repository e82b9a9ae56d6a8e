// How fast the player's online opponents are: times around the best that his car can do, which come closer
// to it the better he does. How far he has come is a ratio from 0 to 1, in his profile.
#pragma once

#include <memory>

#include "career/race_event_difficulty.h"
#include "online/difficulty_modifier.h"

// The difficulty of one league.
class DifficultySettingsAccessor {
 public:
  DifficultySettingsAccessor(DifficultySettings global, DifficultySettingsSet league);
  DifficultySettingsAccessor(const DifficultySettingsAccessor&) = delete;
  DifficultySettingsAccessor& operator=(const DifficultySettingsAccessor&) = delete;

  static float DifficultyRatio();
  static void SetDifficultyRatio(float ratio);
  float DifficultyValue() const;  // a beginner's, until he has banked four wins
  float DifficultyValueForRatio(float ratio) const;

  void OnMultiplayerFinishedRace(float raceTime, bool wonRace);
  void OnStreakFinished();
  void OnStreakStarted() { ApplyModifiers(&DifficultyModifier::OnStreakStarted); }
  void OnProfileChanged() { ApplyModifiers(&DifficultyModifier::OnProfileChanged); }
  void OnUpgradePurchased() { ApplyModifiers(&DifficultyModifier::OnUpgradePurchased); }

  const DifficultySettings GlobalSettings;
  const DifficultySettingsSet LeagueSettings;

 private:
  template <class... Values>
  void ApplyModifiers(void (DifficultyModifier::*hook)(float&, Values...), Values... values) {
    float ratio = DifficultyRatio();
    for (const auto& modifier : mModifiers) (*modifier.*hook)(ratio, values...);
    SetDifficultyRatio(ratio);
  }

  bool mHasCompletedRaceInStreak = false;
  std::vector<std::unique_ptr<DifficultyModifier>> mModifiers;
};

class DifficultyManager {
 public:
  struct Window {  // in seconds, all but the first
    float difficulty, perfectTime, minTime, maxTime, perfectTimeAdjust;
  };

  // ---- Of the league in which he races
  static DifficultySettingsAccessor& GetAccessor();
  static std::unique_ptr<DifficultySettingsAccessor> AccessorForLeague(int league);
  static const DifficultySettings& GlobalSettings() { return GetAccessor().GlobalSettings; }
  static const DifficultySettingsSet& LeagueSettings() { return GetAccessor().LeagueSettings; }
  static float DifficultyRatio() { return DifficultySettingsAccessor::DifficultyRatio(); }
  static void SetDifficultyRatio(float ratio) { DifficultySettingsAccessor::SetDifficultyRatio(ratio); }
  static float Difficulty() { return GetAccessor().DifficultyValue(); }

  // ---- For his present car
  static Window GetDifficulty();
  static std::vector<float> GetMatches(int count);  // finishing times to ask the server for, shuffled
  static float EvaluateVarianceCurve(const DifficultySettingsSet& settings, float time);

  // ---- How hard a race against somebody will be
  static RaceEventDifficulty::Rating GetOnlineRating(float opponentTime);  // his quarter mile, in seconds
  // By how much the player is expected to lose.
  static RaceEventDifficulty::Rating GetDifficultyForDeltaTime(float deltaTime);
  static float GetConsumableTimeBonus();  // seconds that hired help gains

  // ---- What moves the ratio
  static void OnStreakStarted() { GetAccessor().OnStreakStarted(); }
  static void OnMultiplayerFinishedRace(float raceTime, bool wonRace) {
    GetAccessor().OnMultiplayerFinishedRace(raceTime, wonRace);
  }
  static void OnStreakFinished() { GetAccessor().OnStreakFinished(); }
  static void OnUpgradePurchased() { GetAccessor().OnUpgradePurchased(); }
  static void OnProfileChanged();

  // For testing: all opponents take that time.
  static inline bool ForceReplayTime = false;
  static inline float ForcedReplayTime = 7;

 private:
  static inline std::unique_ptr<DifficultySettingsAccessor> sAccessor;
  static inline int sLeague = -1;  // for which it was made
};
