/*
 * Builds a garage car from a racer's card by copying its colours, upgrades, livery and plate;
 * without a livery the asset name is empty, and without a plate text the new car's own plate
 * stays.
 */
#include "screens/online/racers_car.h"

#include "data/cars/car_info.h"
#include "race/player_info.h"

CarGarageInstance RacersCar(const PlayerInfo& racer) {
  CarGarageInstance car(racer.CarDBKey);
  car.AppliedColourIndex = racer.AppliedColourIndex;
  car.AppliedLiveryColorIndex = racer.AppliedLiveryColorIndex;
  car.UpgradeStatus = racer.CarUpgradeStatus;
  car.AppliedLiveryName =
      racer.AppliedLivery.empty() ? "" : CarInfo::LiveryAssetName(racer.CarDBKey, racer.AppliedLivery);
  if (!racer.NumberPlate.empty()) {
    car.NumberPlate.Text = NumberPlate::SafeString(racer.NumberPlate);
    car.NumberPlate.SetToDefaultColours();
  }
  return car;
}
