/*
 * Chooses the promoted car of the moment and derives its price, its showroom scale and which cars
 * the showroom may show. The choice is cached in mCurrent, and mNextStart holds off new searches
 * while nothing has begun. The cache points into one load of the feature database: older loads
 * stay in memory, so the pointer remains usable, but after new data it shows the old feature until
 * InvalidateFeatureCarCache or a new search. Races won are written to the current feature's record
 * through an event of the profile.
 */
#include "career/feature_car_controller.h"

#include <algorithm>

#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "core/date_time_utils.h"
#include "engine/base/at_start.h"
#include "engine/base/lists.h"
#include "net/server_synchronised_time.h"
#include "profile/player_profile.h"

static std::vector<FeatureCarConfig>& Features() {
  return FeatureCarDatabase::Instance().Data().FeatureCars;
}

AT_START {
  PlayerProfile::FeatureRaceWon.Add(+[](int eventID) {
    // The win is booked to the feature that is current when the event fires; without one nothing
    // is recorded.
    if (FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig())
      AddOnce(feature->GetProfileData().EventsCompleted, eventID);
  });
}

// ---- The current feature

FeatureCarConfig* FeatureCarController::GetCurrentFeatureCarConfig() {
  if (!PlayerProfile::Active() || (!mCurrent && VexaDateTime::UtcNow() < mNextStart)) return nullptr;
  // A feature that is over or done starts a new search on each call. The search may return the
  // same one, so callers must still ask whether it has expired.
  if (!mCurrent || mCurrent->FeatureExpired() || mCurrent->IsFeatureCompleted())
    mCurrent = FindCurrentFeature();
  return mCurrent;
}

void FeatureCarController::InvalidateFeatureCarCache() {
  mCurrent = nullptr;
  mNextStart = {};
}

FeatureCarConfig* FeatureCarController::FindCurrentFeature() {
  std::vector<FeatureCarConfig>& features = Features();
  if (!CarDatabase::IfThere()) return nullptr;
  // Runs from the latest to the earliest, so the newest feature that has started wins. Each one
  // still to come overwrites mNextStart, which ends up with the nearest start as long as the list
  // is in order of time.
  for (size_t i = features.size(); i-- > 0;) {
    FeatureCarConfig& feature = features[i];
    if (!CarDatabase::Instance().PeekGetCar(feature.Car)) continue;
    if (!feature.StartDateElapsed()) {
      mNextStart = feature.StartDateTime();
      continue;
    }
    // The cars of a manufacturer wait for one another.
    const bool isFirst = feature.ManufacturerFeature.empty() || i == 0 ||
                         features[i - 1].ManufacturerFeature != feature.ManufacturerFeature;
    // With two cars of one manufacturer, both started, the second is passed over until the first
    // is completed, and the next step returns the first. isFirst covers i == 0, which keeps i - 1
    // within the list.
    if (isFirst || features[i - 1].IsFeatureCompleted()) return &feature;
  }
  return nullptr;
}

int FeatureCarController::GetServerTime() {
  const ServerSynchronisedTime& clock = ServerSynchronisedTime::Instance();
  return clock.ServerTimeValid() ? DateTimeUtils::GetUnixTimeStampAtDateTime(clock.GetDateTime()) : -1;
}

// ---- All features

FeatureCarConfig* FeatureCarController::GetFeatureCarConfig(const std::string& car) {
  if (!CarDatabase::IfThere()) return nullptr;
  return FindBy(Features(), &FeatureCarConfig::Car, car);
}

FeatureCarConfig* FeatureCarController::GetFeatureOf(const RaceEventData& event) {
  return event.IsFeatureCarEvent() ? GetFeatureCarConfig(event.Parent()->FeatureCar) : nullptr;
}

std::vector<FeatureCarConfig*> FeatureCarController::GetManufacturerFeatures(
    const std::string& manufacturer) {
  std::vector<FeatureCarConfig*> found;
  for (FeatureCarConfig& feature : Features())
    if (feature.ManufacturerFeature == manufacturer) found.push_back(&feature);
  return found;
}

int FeatureCarController::GetManufacturerFeatureIndex(const FeatureCarConfig* feature) {
  if (!feature || feature->ManufacturerFeature.empty()) return -1;
  const auto features = GetManufacturerFeatures(feature->ManufacturerFeature);
  // Compares the car's key and not the address, so a feature from an earlier load still finds its
  // place in the present list.
  const auto found = std::ranges::find(features, feature->Car, &FeatureCarConfig::Car);
  return found == features.end() ? -1 : static_cast<int>(found - features.begin());
}

FeatureCarConfig* FeatureCarController::FeatureBeside(const FeatureCarConfig& feature, int places) {
  const int own = GetManufacturerFeatureIndex(&feature), place = own + places;
  const auto series = GetManufacturerFeatures(feature.ManufacturerFeature);
  // A car by itself has index -1, and own >= 0 must be checked for it: one place later would be 0,
  // the first of the cars without a manufacturer. In a series of three, index 1 plus 1 gives the
  // last car, and plus 2 gives null.
  return own >= 0 && place >= 0 && place < std::ssize(series) ? series[static_cast<size_t>(place)] : nullptr;
}

FeatureCarProfileData* FeatureCarController::GetProfileDataForCar(const std::string& car) {
  auto& records = PlayerProfile::Active()->FeatureCarProfileData;
  return FindBy(records, &FeatureCarProfileData::Car, car);
}

// ---- What a feature changes

int FeatureCarController::GetFeatureCarPrice(int price, bool loved) {
  const FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  if (!feature) return price;
  const int discount = loved ? feature->FeatureCarLovedPriceDiscount : feature->FeatureCarPriceDiscount;
  // The product is taken in 64 bits, since at 15 per cent off an int would overflow for prices
  // above about 25 million. The division rounds down: 999 becomes 84915 / 100 = 849.
  return static_cast<int>(int64_t{100 - discount} * price / 100);
}

bool FeatureCarController::IsDiscountedFeatureCar(const std::string& car, bool ignoreIsCarOwned) {
  FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  return feature && (ignoreIsCarOwned || !PlayerProfile::Active()->IsCarOwned(car)) && car == feature->Car &&
         !feature->FeatureExpired() && !feature->IsFeatureCompleted();
}

float FeatureCarController::FeatureCarShowroomScale(const std::string& car) {
  FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  return feature && car == feature->Car && !feature->FeatureExpired() ? feature->ShowroomCarScale : 1;
}

bool FeatureCarController::AllowCarInShowroom(const std::string& car) {
  if (IsAmong(car, CarInfo::ForceAllowedCars)) return true;
  // A car may be featured more than once; searching from the back finds its latest entry.
  const auto found = std::find_if(Features().rbegin(), Features().rend(),
                                  [&](const FeatureCarConfig& feature) { return feature.Car == car; });
  if (found == Features().rend() || found->GetProfileData().VisibleInShowroom) return true;
  if (found->HideInShowroomUntilFeatured && !found->IsBringback && !found->StartDateElapsed()) {
    const FeatureCarConfig* current = GetCurrentFeatureCarConfig();
    const std::string& manufacturer = found->ManufacturerFeature;
    // A car that hasn't started may be shown early while another of its manufacturer is the
    // current feature.
    if (!current || manufacturer.empty() || manufacturer != current->ManufacturerFeature) return false;
  }
  // Stored in the record, so the car stays visible when the current feature changes, for as long
  // as the record is kept.
  found->GetProfileData().VisibleInShowroom = true;
  return true;
}
