/*
 * Moves the difficulty ratio when streaks start and end. Race results gather in mStreakResults
 * until the end of the streak, when one without a loss raises the ratio. The falloff for time away
 * is taken off at a start, and stays pending while the server's time isn't known.
 */
#include "online/difficulty_modifier.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "net/server_synchronised_time.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"

void StreakDifficultyModifier::OnMultiplayerFinishedRace(float&, float, bool wonRace) {
  const auto race = static_cast<size_t>(StreakManager::CurrentStreak());
  // Races that were skipped over are filled in as wins, so they can't spoil the streak.
  mStreakResults.resize(std::max(mStreakResults.size(), race + 1), true);
  mStreakResults[race] = wonRace;
}

void StreakDifficultyModifier::OnStreakFinished(float& ratio) {
  const std::vector<bool> results = std::exchange(mStreakResults, {});
  if (IsAmong(false, results)) return;
  ratio += results.size() >= StreakManager::RacesPerLeague ? LeagueSettings.WinStreakDelta
                                                           : LeagueSettings.BankStreakDelta;
}

void FalloffDifficultyModifier::OnStreakStarted(float& ratio) {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  if (!ApplyFalloffModifier || !server.ServerTimeValid()) return;
  const DateTime now = server.GetDateTime();
  ratio -= RatioFalloff(GlobalSettings, now - std::exchange(Player().Online().LastPlayedMultiplayer, now));
  ApplyFalloffModifier = false;
}

float FalloffDifficultyModifier::RatioFalloff(const DifficultySettings& settings, TimeSpan away) {
  const float hours = static_cast<float>(away.TotalHours()) - settings.FalloffIdleTimeHours;
  // With 24 idle hours allowed and a rate of 0.01, 30 hours away cost 0.06 and 20 cost nothing.
  return std::max(0.0f, hours) * settings.FalloffRateDifficultyPerHour;
}
