/*
 * Picks a battle car in narrowing steps: the cars of the wanted tier and the next, less the
 * excluded ones, less those owned. The random draw then avoids recent picks, which the object
 * itself remembers, so the same object must be asked each time for this to work.
 */
#include "race/choose_random_cars.h"

#include <algorithm>

#include "cars/car_database.h"
#include "cars/player_cars.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "handover/online.h"

ChooseRandomCars::Cars ChooseRandomCars::RemoveExcludedCars(Cars cars) {
  const auto& excluded = CarDatabase::CarsToExcludeFromRegulationRace;
  std::erase_if(cars, [&](const CarInfo* car) {
    return !car->IsAvailableInShowroomAndUpgrade || IsAmong(car->Key, excluded) ||
           !Ask::CanCarBeUnlockedBySeason(*car);
  });
  return cars;
}

ChooseRandomCars::Cars ChooseRandomCars::CandidatesOf(eCarTier tier) {
  const CarDatabase& database = CarDatabase::Instance();
  Cars cars = database.GetCarsOfTier(tier);
  std::ranges::copy(database.GetCarsOfTier(static_cast<eCarTier>(static_cast<int>(tier) + 1)),
                    std::back_inserter(cars));
  return RemoveExcludedCars(std::move(cars));
}

std::string ChooseRandomCars::ChooseDriverBattleCar(eCarTier tier) {
  Cars cars = CandidatesOf(tier);
  Cars others = cars;
  std::erase_if(others, [](const CarInfo* car) { return PlayerCars::IsOwned(car->Key); });
  // Only replaced when something is left, so a player who owns all the candidates still gets one
  // of them.
  if (!others.empty()) cars = std::move(others);
  // Reached empty only if even owned cars gave no candidate. From tier 2 it tries 1, 0 and -1,
  // each with the tier above it, and ownership no longer counts.
  for (int lower = static_cast<int>(tier) - 1; cars.empty() && lower >= -1; lower--)
    cars = CandidatesOf(static_cast<eCarTier>(lower));
  if (!cars.empty()) return GetRandomDriverBattleCarExcludingLastTime(cars)->Key;
  const CarInfo* car = CarDatabase::Instance().GetDefaultCar();
  return car ? car->Key : CarDatabase::DefaultCarAssetName;
}

const CarInfo* ChooseRandomCars::GetRandomDriverBattleCarExcludingLastTime(const Cars& cars) {
  constexpr int kTries = 20;
  constexpr size_t kRemembered = 3;
  std::deque<std::string>& last = mLastChosenDriverBattleCars;
  const CarInfo* car = nullptr;
  // The limit ends the search when all candidates are among the last three, as with a single car;
  // the last draw then stands, repeated or not.
  for (int i = 0; i < kTries; i++) {
    car = GameRandom().Pick(cars);
    if (!IsAmong(car->Key, last)) break;
  }
  if (last.size() == kRemembered) last.pop_front();
  last.push_back(car->Key);
  return car;
}
