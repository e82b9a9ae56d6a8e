/*
 * Turns JSON from another player into a replay to race against, or refuses it. Read parses the
 * text, turns away whatever would spoil the race itself, and then mends the rest of the card in
 * place: who he is, his car, his record. The refusals have to come first, because the livery is
 * looked up by a car key that they have found in the database. Name, Time and Speed hold single
 * values to the same limits.
 */
#include "online/replays/strangers_replay.h"

#include <algorithm>
#include <cmath>

#include "assets/asset_database_client.h"
#include "cars/car_database.h"
#include "engine/base/text.h"
#include "profile/player_profile_data.h"

namespace {

constexpr int kHighestPPIndex = 999, kHighestPaint = 63;
constexpr float kLongestRun = 120, kHighestSpeed = 500;
constexpr size_t kLongestName = 32, kLongestID = 64, kBestCars = 10;

bool IsWithin(int value, int highest) {
  return value >= 0 && value <= highest;
}

bool IsCar(const std::string& key) {
  return CarDatabase::Instance().PeekGetCar(key);
}

bool CanBeRaced(const PlayerInfo& card) {
  const auto isLevel = [](const CarUpgradeStatus& upgrade) {
    // Both ends count: a level may be 0 and may equal NUM_UPGRADE_LEVELS.
    return IsWithin(upgrade.levelFitted, CarUpgradeData::NUM_UPGRADE_LEVELS);
  };
  return IsCar(card.CarDBKey) && std::ranges::all_of(card.CarUpgradeStatus, isLevel) &&
         IsWithin(static_cast<int>(card.CarTier), static_cast<int>(eCarTier::TIER_5)) &&
         IsWithin(card.PPIndex, kHighestPPIndex);
}

// A car that is never put into gear never comes to the line.
bool IsARun(const NetworkReplayData& run) {
  // Comparisons with NaN are false, so a NaN time or speed is refused too. A run without events
  // has no GearUp and fails. Events may share a frame but may not go back: frames 3, 3, 8 pass, 3,
  // 8, 5 don't.
  return run.finishTime > 0 && run.finishTime <= kLongestRun && run.finishSpeed >= 0 &&
         run.finishSpeed <= kHighestSpeed && std::ranges::any_of(run.RaceReplayData, &ReplayEvent::GearUp) &&
         std::ranges::is_sorted(run.RaceReplayData, {}, &ReplayEvent::FrameIndex);
}

// It may become part of a file's name or of an address.
void KeepIfPlain(std::string& id) {
  // Taken as unsigned, because std::isalnum is undefined for the negative values that a plain char
  // can hold.
  const auto isPlain = [](unsigned char c) { return std::isalnum(c) || c == '_' || c == '-' || c == ':'; };
  if (id.size() > kLongestID || !std::ranges::all_of(id, isPlain)) id.clear();
}

void MendWho(PlayerInfo& card) {
  card.DisplayName = StrangersReplay::Name(card.DisplayName);
  for (std::string* id : {&card.VexaUserName, &card.FacebookID, &card.GameCenterID}) KeepIfPlain(*id);
  if (!IsWithin(static_cast<int>(card.AvatarType), static_cast<int>(eAvatarType::NO_AVATAR)))
    card.AvatarType = eAvatarType::VEXA_AVATAR;
}

void MendCar(PlayerInfo& card) {
  KeepIfPlain(card.AppliedLivery);
  // The livery has to be plain before an asset's name is made from it.
  const std::string livery = CarInfo::LiveryAssetName(card.CarDBKey, card.AppliedLivery);
  if (!AssetDatabaseClient::Instance().Data().AssetExists(livery)) card.AppliedLivery.clear();
  for (int* paint : {&card.AppliedColourIndex, &card.AppliedLiveryColorIndex})
    if (!IsWithin(*paint, kHighestPaint)) *paint = 0;
  // Exactly 1 stays 1, and any other number, such as 7 or -1, becomes 0.
  for (int* hired :
       {&card.ConsumableEngine, &card.ConsumableN2O, &card.ConsumableTyre, &card.ConsumablePRAgent})
    *hired = *hired == 1;
}

void MendRecord(PlayerInfo& card) {
  // Twice this is 1,999,999,998, still below the 2,147,483,647 that an int holds.
  constexpr int kMost = 999'999'999;  // two of them can be added
  for (int* count :
       {&card.RankPoints, &card.Rank, &card.WorldRank, &card.TotalOnlineRacesWon, &card.TotalOnlineRacesLost,
        &card.TotalCash, &card.TotalGold, &card.Level, &card.CarsOwned, &card.TotalPlayTime})
    *count = std::clamp(*count, 0, kMost);
  // The test is negated so that NaN, which fails both comparisons, becomes 0 as well.
  for (float* measure : {&card.TotalDistanceTravelled, &card.HalfMile, &card.QuarterMile})
    if (!(*measure >= 0 && *measure <= static_cast<float>(kMost))) *measure = 0;

  const std::vector<std::string> keys = std::exchange(card.Top10CarsDBKey, {});
  const std::vector<int> indexes = std::exchange(card.Top10CarsPPIndex, {});
  // Key and index are kept or dropped together, so the two lists stay in step. The limit counts
  // entries looked at, not kept: of twelve with two bad ones among the first ten, eight remain.
  for (size_t i = 0; i < std::min({keys.size(), indexes.size(), kBestCars}); ++i) {
    if (!IsCar(keys[i]) || !IsWithin(indexes[i], kHighestPPIndex)) continue;
    card.Top10CarsDBKey.push_back(keys[i]);
    card.Top10CarsPPIndex.push_back(indexes[i]);
  }
}

}  // namespace

std::shared_ptr<PlayerReplay> StrangersReplay::Read(std::string_view json) {
  const std::shared_ptr<PlayerReplay> replay = PlayerReplay::CreateFromJson(json);
  if (!replay || !CanBeRaced(*replay->playerInfo) || !IsARun(*replay->replayData)) return nullptr;
  MendWho(*replay->playerInfo);
  MendCar(*replay->playerInfo);
  MendRecord(*replay->playerInfo);
  return replay;
}

std::string StrangersReplay::Name(std::string_view name) {
  std::u32string letters = ToCharacters(name);
  // Control characters go before the cut, so they take up none of the 32 places. The cut counts
  // whole characters, not bytes, and can't split one.
  std::erase_if(letters, [](char32_t letter) { return letter < U' ' || (letter >= 0x7f && letter < 0xa0); });
  return FromCharacters(letters.substr(0, kLongestName));
}

float StrangersReplay::Time(float seconds) {
  return seconds > 0 && seconds <= kLongestRun ? seconds : 0;
}

float StrangersReplay::Speed(float speed) {
  return speed > 0 && speed <= kHighestSpeed ? speed : 0;
}
