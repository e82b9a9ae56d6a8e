// More that can be done with the cars of a garage, and with those won in pieces; and respect as a server counts it.
// Would be used by the debug menu, whoever repairs a stored profile, and a server that tells it after a race.
#include "profile/player_profile.h"

#include "cars/car_database.h"

bool PlayerProfile::AllCarsOwned() const {
  return std::ranges::all_of(CarDatabase::Instance().GetAllCars(), [&](const CarInfo* car) {
    return !car->IsAvailableToBuyInShowroom() || IsCarOwned(car->Key);
  });
}

int PlayerProfile::GetMaxPPOfCarOwnedInThisTier(eCarTier tier) const {
  int highest = -1;
  for (const CarGaragePtr& car : CarsOwned)
    if (car->CurrentTier == tier) highest = std::max(highest, car->CurrentPPIndex);
  return highest;
}

void PlayerProfile::GetIntoFastestCar() {
  const auto fastest =
      std::ranges::max_element(CarsOwned, {}, [](const CarGaragePtr& car) { return car->CurrentPPIndex; });
  if (fastest == CarsOwned.end()) return;
  SetCurrentlySelectedCarDBKey((*fastest)->CarDBKey);
  FastestCarSelected(CurrentlySelectedCarDBKey());
}

void PlayerProfile::ForcePlayerIntoValidOwnedCar() {
  if (!HasBoughtFirstCar) return;
  if (!PlayerOwnsCurrentCar() || !CarDatabase::Instance().PeekGetCar(CurrentlySelectedCarDBKey()))
    GetIntoFastestCar();
}

void PlayerProfile::RemoveCar(CarGaragePtr car) {  // a copy: the caller's may stand in the list
  if (!car || std::erase(CarsOwned, car) == 0) return;
  if (car->CarDBKey == CurrentlySelectedCarDBKey() && !CarsOwned.empty())
    SetCurrentlySelectedCarDBKey(CarsOwned.front()->CarDBKey);
}

void PlayerProfile::SetUpgradeLevelOwned(eUpgradeType type, int level) {
  GetCurrentCar()->StatusOf(type).levelOwned = level;
  UpdateCurrentCarSetup();
}

bool PlayerProfile::CarIsAPartiallyWonMultiplayerCar(const std::string& carDBKey) const {
  const MultiplayerCarPrize* prize = PrizeCar(carDBKey);
  return prize && prize->IsPartiallyWon();
}

bool PlayerProfile::AwardSpecificDerevaduradCarPart(int part, const std::string& carDBKey) {
  MultiplayerCarPrize& prize = PrizeCarToAward(carDBKey);
  prize.AddPiece(part);
  return PostAwardPart(prize);
}

void PlayerProfile::RaceRewardMultiplayer(int newRP) {
  PlayerRP = newRP;
  RPChanged(newRP);
}
