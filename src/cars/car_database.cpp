/*
 * Loads the car catalogue and answers lookups by key, manufacturer, category and tier. A load is
 * parsed, filtered by the asset database, appended to mLoads and then announced. Lookups read the
 * last load only, while earlier ones stay in memory so that CarInfo pointers already handed out
 * remain valid. Most questions about one car go through GetCar and so share its fallback to the
 * default car.
 */
#include "cars/car_database.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "assets/asset_texts.h"
#include "assets/corrupted_data.h"
#include "cars/tier_cars.h"
#include "engine/base/json_record.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "texts/localisation_manager.h"

COMPONENT(CarDatabase)

// By eCarTier. The content builder checks that these cars exist: see car_database.uses.
static constexpr TierCars kCars{
    {"ChevroletImpala", "BMW1MCoupe", "ChevroletCamaroZL1", "FordGT", "FordMustangCobraJet"},
    {"FordThunderbirdBoss", "ChevroletApolloCamaroBoss", "MercedesSL300Boss", "ChevroletCorvetteStingrayBoss",
     "ShelbyCobraBoss"},
    CarDatabase::DefaultCarAssetName};

// Ready() stays false until SetupCarDatabase has run, and also when the text is missing or can't
// be parsed; mLoads is then left as it was.
void CarDatabase::OnAssetDatabaseLoaded() {
  mReady = false;
  AssetTexts::Request(VexaAssetTypes::car_metadata, "", [this](const std::optional<std::string>& text) {
    if (!text)
      return CorruptedData::Found("CarMetadata", CorruptedData::GameEnds);  // there is no game without cars
    // Filled locally, so that a parse error halfway leaves no partly read cars in the catalogue.
    std::vector<CarInfo> cars;
    try {
      ReadAs(ReadJson(*text), cars);
    } catch (const JsonError& error) {
      LogError("The cars can't be read: {0}", error.what());
      return CorruptedData::Found("CarMetadata", CorruptedData::GameEnds);
    }
    SetupCarDatabase(std::move(cars));
  });
}

void CarDatabase::SetupCarDatabase(std::vector<CarInfo> cars) {
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  // Cars are dropped before the vector is stored; erasing later would shift records to which
  // pointers exist.
  std::erase_if(cars, [&](const CarInfo& car) { return !assets.AssetExists(car.Key); });
  mLoads.push_back(std::move(cars));
  mReady = true;
  // GetCar itself falls back to mDefaultCar. If this load lacks the default car, the field
  // therefore keeps the record of an earlier load, or null if there was none.
  mDefaultCar = GetCar(DefaultCarAssetName);
  // Comes last, so that listeners find the new cars, the default car and Ready() in place.
  CarDatabaseUpdatedEvent();
}

// A linear search in which the first match wins. Before the first load, mLoads holds one empty
// vector, so back() is valid and the answer is null.
const CarInfo* CarDatabase::GetCar(std::string_view carDBKey, bool allowNull) const {
  for (const CarInfo& car : mLoads.back())
    if (EqualsIgnoringCase(car.Key, carDBKey)) return &car;
  return allowNull ? nullptr : mDefaultCar;
}

// Unlike GetCar, this compares letter case and never falls back, so it tells whether the car is
// really in the current load.
bool CarDatabase::PeekGetCar(std::string_view carDBKey) const {
  return std::ranges::any_of(mLoads.back(), [&](const CarInfo& car) { return car.Key == carDBKey; });
}

// ---- Lists

template <class Condition>
CarDatabase::Cars CarDatabase::Select(Condition condition) const {
  // Keeps the order of the catalogue. The pointers lead into the last load, which isn't altered
  // once stored.
  Cars cars;
  for (const CarInfo& car : mLoads.back())
    if (condition(car)) cars.push_back(&car);
  return cars;
}

CarDatabase::Cars CarDatabase::GetAllCars() const {
  return Select([](const CarInfo&) { return true; });
}

CarDatabase::Cars CarDatabase::GetAllCarsFromManufacturer(std::string_view manufacturerID) const {
  return Select([&](const CarInfo& car) {
    return car.ManufacturerID == manufacturerID && car.IsAvailableToBuyInShowroom();
  });
}

CarDatabase::Cars CarDatabase::GetAllCarsWithCategory(std::string_view categoryID) const {
  return Select(
      [&](const CarInfo& car) { return car.CategoryID == categoryID && car.IsAvailableToBuyInShowroom(); });
}

// Doesn't ask whether the showroom sells the car, unlike the two lists above.
CarDatabase::Cars CarDatabase::GetCarsOfTier(eCarTier tier) const {
  return Select([tier](const CarInfo& car) { return car.BaseCarTier == tier; });
}

// With nothing to choose from, the default car comes, whatever tier was asked for; null only when
// there is no default car either.
const CarInfo* CarDatabase::PickFrom(const Cars& cars) const {
  return cars.empty() ? mDefaultCar : GameRandom().Pick(cars);
}

const CarInfo* CarDatabase::GetRandomRegulationRaceCarOfTier(eCarTier tier) const {
  return PickFrom(Select([tier](const CarInfo& car) {
    return car.BaseCarTier == tier && !IsAmong(car.Key, CarsToExcludeFromRegulationRace);
  }));
}

// ---- Tiers

const char* CarDatabase::GetDefaultCarForTier(eCarTier tier) {
  return kCars.GetDefaultCarForTier(tier);
}
const char* CarDatabase::GetTierBossCarName(eCarTier tier) {
  return kCars.GetTierBossCarName(tier);
}
bool CarDatabase::IsBossCar(std::string_view key) {
  return kCars.IsBossCar(key);
}

// ---- What belongs to one car

std::string CarDatabase::GetCarManufacturerID(std::string_view carDBKey) const {
  // GetCar has already tried the default car, so null means that there is none at all, as before
  // the first load.
  const CarInfo* car = GetCar(carDBKey);
  return car ? car->ManufacturerID : "None";
}

std::string CarDatabase::GetCarNiceName(std::string_view carDBKey) const {
  const CarInfo* car = GetCar(carDBKey);
  return car ? LocalisationManager::Translate(car->MediumName()) : std::string();
}

std::string CarDatabase::GetCarShortName(std::string_view carDBKey) const {
  const CarInfo* car = GetCar(carDBKey);
  return car ? LocalisationManager::Translate(car->ShortName()) : std::string();
}

std::vector<const CarUpgradeData*> CarDatabase::GetAllAvailableUpgradesForCar(
    std::string_view carDBKey) const {
  // NOT_SET serves as the wildcard that lets every type through.
  return GetAllUpgradesOfTypeForCar(carDBKey, eUpgradeType::NOT_SET);
}

std::vector<const CarUpgradeData*> CarDatabase::GetAllUpgradesOfTypeForCar(std::string_view carDBKey,
                                                                           eUpgradeType type) const {
  // The pointers lead into the shared car record, in the order of its upgrade data; an unknown key
  // gives the default car's upgrades.
  std::vector<const CarUpgradeData*> upgrades;
  if (const CarInfo* car = GetCar(carDBKey))
    for (const CarUpgradeData& upgrade : car->AvailableUpgradeData)
      if (type == eUpgradeType::NOT_SET || upgrade.UpgradeType == type) upgrades.push_back(&upgrade);
  return upgrades;
}
