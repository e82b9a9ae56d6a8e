/*
 * Works out which cars the dealer lists. OfCurrentMode reads the mode and its details from
 * Handover::Dealer and picks a source, and OnShow then drops what can't be shown. Lists by maker
 * and by tier are sorted, while those of features keep the order of their source. A list may come
 * out empty, so callers must allow for that.
 */
#include "screens/showroom/showroom_stock.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "career/feature_car_controller.h"
#include "economy/special_offers_controller.h"
#include "handover/dealer.h"

namespace {

using ShowroomStock::Cars;

// The test for null has to stay first, as the others read the car. It also lets callers pass on a
// null, such as a deal without a car.
Cars OnShow(Cars cars) {
  std::erase_if(cars, [](const CarInfo* car) {
    return !car || !car->IsAvailableToBuyInShowroom() ||
           !AssetDatabaseClient::Instance().Data().AssetExists(car->ModelTemplateString) ||
           !FeatureCarController::AllowCarInShowroom(car->Key);
  });
  return cars;
}

// Cars with the same index keep their order: 300, 250, 300 becomes 250 and then the two of 300 as
// they came.
Cars SlowestFirst(Cars cars) {
  std::ranges::stable_sort(cars, {}, &CarInfo::BasePerformanceIndex);
  return cars;
}

// A feature that names no maker is listed alone, even when the others are asked for.
Cars OfFeatures(bool withOthersOfMaker) {
  FeatureCarConfig* inForce = ShowroomStock::FeatureInForce();
  if (!inForce) return {};
  Cars cars;
  for (const FeatureCarConfig* feature :
       withOthersOfMaker && !inForce->ManufacturerFeature.empty()
           ? FeatureCarController::GetManufacturerFeatures(inForce->ManufacturerFeature)
           : std::vector{inForce})
    cars.push_back(CarDatabase::Instance().GetCar(feature->Car, true));
  return OnShow(std::move(cars));
}

}  // namespace

Cars ShowroomStock::OfManufacturer(const std::string& id) {
  Cars cars = CarDatabase::Instance().GetAllCarsFromManufacturer(id);
  // The id may also name a category. Cars of the maker itself are skipped here, being in the list
  // already, and an empty id adds nothing.
  for (const CarInfo* car : CarDatabase::Instance().GetAllCarsWithCategory(id))
    if (!id.empty() && car->ManufacturerID != id) cars.push_back(car);
  return SlowestFirst(OnShow(std::move(cars)));
}

Cars ShowroomStock::OfTier(eCarTier tier) {
  return SlowestFirst(OnShow(CarDatabase::Instance().GetCarsOfTier(tier)));
}

Cars ShowroomStock::OfCurrentMode() {
  const DealerHandover& dealer = Handover::Dealer;
  switch (dealer.ScreenMode) {
    case ShowroomMode::Manufacturer:
      return OfManufacturer(dealer.CurrentManufacturer);
    case ShowroomMode::SpecialOffer:
      return OnShow({dealer.AgentDealCar});
    case ShowroomMode::Tutorial_BuyCar:
    case ShowroomMode::Tutorial_DeliverCar:
      return OfTier(eCarTier::TIER_1);
    case ShowroomMode::FeatureCar:
      return OfFeatures(false);
    case ShowroomMode::ManufacturerFeatureCars:
      return OfFeatures(true);
    case ShowroomMode::Tier:
      return OfTier(dealer.CurrentTier);
  }
  return {};
}

// One chosen in the handover goes before the current one. Null when there is neither.
FeatureCarConfig* ShowroomStock::FeatureInForce() {
  FeatureCarConfig* chosen = Handover::Dealer.FeatureCarOverride;
  return chosen ? chosen : FeatureCarController::GetCurrentFeatureCarConfig();
}

// The expiry is tested here because FeatureInForce returns a chosen feature without looking at its
// dates.
bool ShowroomStock::IsFeatured(const CarInfo& car) {
  FeatureCarConfig* feature = FeatureInForce();
  return feature && feature->Car == car.Key && !feature->FeatureExpired();
}

// The names are in lower case, so whatever is compared with them must be too. Without an offer, or
// with one of another type, the list is empty.
std::vector<std::string> ShowroomStock::NamedByOffer() {
  using enum SpecialOffer::OfferType;
  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  std::vector<std::string> names;
  if (offer && (offer->Type == LovedCars || offer->Type == UnlovedCars || offer->Type == AllCars))
    for (const std::string& name : offer->Specifics) names.push_back(ToLower(name));
  return names;
}
