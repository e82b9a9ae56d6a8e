/*
 * Turns the player's record into JSON text and back, and sums it up as a number. The record and
 * its topics share one flat dictionary, so a key may not be used by two of them. Reading starts
 * from the values of an empty file, lays over them what the text holds, and mends the result last,
 * when the whole record is there.
 */
#include "profile/player_profile_mapper.h"

#include <algorithm>

#include "core/stored_record.h"
#include "data/achievements.h"
#include "data/leaderboards.h"
#include "engine/base/log.h"
#include "profile/all_topics.h"

namespace {

// What the rules rely on: levels count from 1, no tank holds less than nothing, won events are sorted, and there are no
// parts, records of achievements or leaderboards that the game doesn't have.
void Mend(PlayerProfileData& data) {
  for (const CarGaragePtr& car : data.CarsOwned)
    for (CarUpgradeStatus& part : car->UpgradeStatus)
      for (int* level : {&part.levelOwned, &part.levelFitted})
        *level = std::clamp(*level, 0, CarUpgradeData::NUM_UPGRADE_LEVELS);
  data.PlayerLevel = std::max(1, data.PlayerLevel);
  data.FuelPips = std::max(0, data.FuelPips);
  // AddSorted in the race code finds its place by binary search, which needs this order.
  std::ranges::sort(data.EventsCompleted);
  std::erase_if(data.PlayerAchievements, [](AchievementData& entry) {
    // An unknown status falls back to locked, while an unknown achievement drops the whole entry:
    // the number Count goes, Count - 1 stays.
    if (entry.status < AchievementData::locked || entry.status > AchievementData::unlocked)
      entry.status = AchievementData::locked;
    return entry.achievement < 0 || entry.achievement >= Achievements::Count;
  });
  std::erase_if(data.PlayerScores, [](ScoreData& entry) {
    if (entry.status != ScoreData::posted) entry.status = ScoreData::local;
    return entry.leaderboard < 0 || entry.leaderboard >= Leaderboards::Count;
  });
  for (MultiplayerCarPrize& prize : data.CarsWonInMultiplayer)
    for (const int piece : std::exchange(prize.PiecesWon, {})) prize.AddPiece(piece);
}

}  // namespace

std::string PlayerProfileMapper::ToJson(const PlayerProfileData& data) {
  JsonDict dict = StoredRecord::Write(data);
  data.ForEachTopic([&](const auto& topic) { StoredRecord::WriteInto(dict, topic); });
  return dict.ToString();
}

uint64_t PlayerProfileMapper::Fingerprint(const PlayerProfileData& data) {
  uint64_t sum = StoredRecord::Fingerprint(data);
  // Multiplying makes the order of topics count. With 5 for the record and 2 and 3 for two topics,
  // the sum is 31 * 5 + 2 = 157, then 31 * 157 + 3 = 4870. Overflow wraps, as the type is
  // unsigned.
  data.ForEachTopic([&](const auto& topic) { sum = 31 * sum + StoredRecord::Fingerprint(topic); });
  return sum;
}

std::optional<PlayerProfileData> PlayerProfileMapper::FromJson(std::string_view text) {
  JsonDict dict;
  try {
    // Both a false result and a JsonError give nothing, but only the error is logged.
    if (!dict.Read(text)) return std::nullopt;
  } catch (const JsonError& error) {
    LogWarning("The profile can't be read: {0}", error.what());
    return std::nullopt;
  }
  std::optional<PlayerProfileData> data = PlayerProfileData::OfEmptyFile();
  StoredRecord::Read(dict, *data);
  data->ForEachTopic([&](auto& topic) { StoredRecord::Read(dict, topic); });
  Mend(*data);
  return data;
}
