// More ways to ask for a car.
// Would be used by events that deal out cars by chance.
#include "cars/car_database.h"

const CarInfo* CarDatabase::GetRandomCar() const {
  return PickFrom(GetAllCars());
}

const CarInfo* CarDatabase::GetRandomCarInTierRange(eCarTier lowest, eCarTier highest) const {
  Cars cars = GetAllCars();
  std::erase_if(cars,
                [=](const CarInfo* car) { return car->BaseCarTier < lowest || car->BaseCarTier > highest; });
  return PickFrom(cars);
}

const CarUpgradeData* CarDatabase::GetCarUpgrade(std::string_view carDBKey, eUpgradeType type,
                                                 int level) const {
  const CarInfo* car = GetCar(carDBKey);
  return car ? car->Upgrade(type, level) : nullptr;
}
