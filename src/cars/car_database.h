// The catalogue of car models. Records are shared: nobody changes them, and they stay when others are loaded.
#pragma once

#include <list>
#include <string>
#include <string_view>
#include <vector>

#include "cars/car_info.h"
#include "core/singleton.h"

class CarDatabase : public Singleton<CarDatabase> {
 public:
  using Cars = std::vector<const CarInfo*>;

  static constexpr const char* DefaultCarAssetName = "ChevroletImpala";

  static inline Event<> CarDatabaseUpdatedEvent;  // after every completed load
  // Keys of cars that regulation races and daily battles leave out; the career data sets them.
  static inline std::vector<std::string> CarsToExcludeFromRegulationRace;

  void OnAssetDatabaseLoaded();
  void SetupCarDatabase(std::vector<CarInfo> cars);  // keeps those that the asset database lists
  void ShutDown() { mReady = false; }                // the records stay
  bool Ready() const { return mReady; }

  // The letter case of the key doesn't matter. Without such a car: the default car, or null when that is
  // allowed.
  const CarInfo* GetCar(std::string_view carDBKey, bool allowNull = false) const;
  bool PeekGetCar(std::string_view carDBKey) const;  // the exact key
  const CarInfo* GetDefaultCar() const { return mDefaultCar; }

  Cars GetAllCars() const;
  Cars GetAllCarsFromManufacturer(std::string_view manufacturerID) const;  // in the showroom, as the next
  Cars GetAllCarsWithCategory(std::string_view categoryID) const;
  Cars GetCarsOfTier(eCarTier tier) const;
  const CarInfo* GetRandomRegulationRaceCarOfTier(eCarTier tier) const;
  const CarInfo* GetRandomCar() const;
  const CarInfo* GetRandomCarInTierRange(eCarTier lowest, eCarTier highest) const;

  static const char* GetDefaultCarForTier(eCarTier tier);
  static const char* GetTierBossCarName(eCarTier tier);  // empty for what is no tier
  static bool IsBossCar(std::string_view key);

  // For an unknown car, these answer for the default car.
  std::string GetCarManufacturerID(std::string_view carDBKey) const;  // "None" without any car
  std::string GetCarNiceName(std::string_view carDBKey) const;        // in the player's language, as the next
  std::string GetCarShortName(std::string_view carDBKey) const;
  std::vector<const CarUpgradeData*> GetAllAvailableUpgradesForCar(std::string_view carDBKey) const;
  std::vector<const CarUpgradeData*> GetAllUpgradesOfTypeForCar(std::string_view carDBKey,
                                                                eUpgradeType type) const;
  const CarUpgradeData* GetCarUpgrade(std::string_view carDBKey, eUpgradeType type,
                                      int level) const;  // from 1

 private:
  template <class Condition>
  Cars Select(Condition condition) const;
  const CarInfo* PickFrom(const Cars& cars) const;

  std::list<std::vector<CarInfo>> mLoads{1};  // the last one counts
  const CarInfo* mDefaultCar = nullptr;
  bool mReady = false;
};
