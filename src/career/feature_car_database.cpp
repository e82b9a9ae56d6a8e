/*
 * Holds the promoted cars, each load as a new entry at the end of mLoads, where Data() takes the
 * last. The races are set up after a load and again when the race database arrives, so either may
 * come first.
 */
#include "career/feature_car_database.h"

#include <algorithm>

#include "core/date_time_utils.h"
#include "profile/player_profile.h"

FeatureCarDatabase& FeatureCarDatabase::Instance() {
  static FeatureCarDatabase database;
  return database;
}

// The career may come later than the features.
FeatureCarDatabase::FeatureCarDatabase() : ConfigurationAssetLoader("FeatureCars") {
  RaceEventDatabase::OnRaceEventDatabaseLoaded.Add(+[] { Instance().PostProcess(); });
}

void FeatureCarDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  mLoads.push_back(ReadBody<FeatureCarData>(assetDataString));
  CleanProfile(Data());
  PostProcess();
  Loaded();
}

void FeatureCarDatabase::PostProcess() {
  for (FeatureCarConfig& feature : Data().FeatureCars) feature.PostProcess();
}

void FeatureCarDatabase::OnShutdown() {
  // An empty entry hides the features; std::list leaves the older ones at their addresses.
  mLoads.emplace_back();
}

// What the player did with a car that is no longer featured, or is featured anew, is forgotten.
void FeatureCarDatabase::CleanProfile(const FeatureCarData& data) {
  PlayerProfile* player = PlayerProfile::Active();
  if (!player) return;
  std::erase_if(player->FeatureCarProfileData, [&](const FeatureCarProfileData& record) {
    const auto feature = std::ranges::find(data.FeatureCars, record.Car, &FeatureCarConfig::Car);
    if (feature == data.FeatureCars.end()) return true;
    const std::optional<DateTime> start = DateTimeUtils::GetDateTimeFromString(feature->StartDate);
    // A record that ended on day 10 goes when the car starts again on day 20. An unreadable start
    // keeps it.
    return start && *start > record.EndDate;
  });
}
