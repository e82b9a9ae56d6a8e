/*
 * Finds and changes the cars owned, their upgrades, and the setup built from the current car. That
 * setup, mCurrentUpgradeSetup, is a copy, so operations here that change the selection or upgrade
 * levels rebuild it through UpdateCurrentCarSetup. An upgrade is bought in steps: CanBuyUpgrade
 * asks, OrderUpgrade takes the payment, and GiveUpgrade raises the level when the part comes.
 * Skipping the wait for a delivery is paid for here, but the arrival stays in the queue for the
 * caller.
 */
#include <algorithm>
#include <cmath>

#include "cars/car_stats_calculator.h"
#include "core/metrics_log.h"
#include "engine/base/lists.h"
#include "profile/player_profile.h"

// ---- The current car

CarGaragePtr PlayerProfile::GetCurrentCar() const {
  CarGaragePtr car = GetCarFromID(CurrentlySelectedCarDBKey());
  // Never null, so callers needn't check. A car that isn't owned is a new object at each call.
  return car ? car : std::make_shared<CarGarageInstance>(CurrentlySelectedCarDBKey());
}

void PlayerProfile::SetCurrentlySelectedCarDBKey(const std::string& carDBKey) {
  // The key comes first, because the update looks the car up by it.
  PlayerProfileData::CurrentlySelectedCarDBKey = carDBKey;
  UpdateCurrentCarSetup();
}

void PlayerProfile::FillInUpgradeSetup(const CarGarageInstance& garageCar) {
  // A new object instead of a changed one: whoever still holds the previous setup keeps its
  // values.
  mCurrentUpgradeSetup = std::make_shared<CarUpgradeSetup>();
  mCurrentUpgradeSetup->CarDBKey = garageCar.CarDBKey;
  mCurrentUpgradeSetup->UpgradeStatus = garageCar.UpgradeStatus;
}

std::shared_ptr<CarUpgradeSetup> PlayerProfile::GetCurrentCarUpgradeSetup() {
  // Built at the first request and kept. Code that changes a car's UpgradeStatus directly must
  // call UpdateCurrentCarSetup, or this returns the old levels.
  if (!mCurrentUpgradeSetup) UpdateCurrentCarSetup();
  return mCurrentUpgradeSetup;
}

void PlayerProfile::UpdateCurrentPhysicsSetup() {
  // Also makes sure that mCurrentUpgradeSetup isn't null when it is dereferenced below.
  UpdateCurrentCarSetup();
  CarStatsCalculator& calculator = CarStatsCalculator::Instance();
  calculator.CalculateStatsForHumanCarWithUpgradeSetup(*mCurrentUpgradeSetup);
  // Fetched only after the calculation, because the calculator holds the result.
  PlayerPhysicsSetup = calculator.playerCarPhysicsSetup();
  calculator.SetOutStats(eCarStatsType::PLAYER_SETUP_CAR);
}

void PlayerProfile::CurrentCarNewPP(int ppIndex, float newQuarterMileTime) {
  const CarGaragePtr car = GetCurrentCar();
  car->CurrentPPIndex = ppIndex;
  car->TightLoopQuarterMileTime = newQuarterMileTime;
}

int PlayerProfile::GetUpgradeLevelOwned(eUpgradeType type) const {
  return GetCurrentCar()->StatusOf(type).levelOwned;
}
int PlayerProfile::GetUpgradeLevelFitted(eUpgradeType type) const {
  return GetCurrentCar()->StatusOf(type).levelFitted;
}
void PlayerProfile::SetUpgradeLevelFitted(eUpgradeType type, int level) {
  GetCurrentCar()->StatusOf(type).levelFitted = level;
  UpdateCurrentCarSetup();
}

// ---- What is owned

CarGaragePtr PlayerProfile::GetCarFromID(const std::string& carDBKey) const {
  const auto found = std::ranges::find(CarsOwned, carDBKey, &CarGarageInstance::CarDBKey);
  // The pointer shares the car with CarsOwned, so changes made through it are changes to the
  // garage.
  return found == CarsOwned.end() ? nullptr : *found;
}

eCarTier PlayerProfile::GetHighestCarTierOwned() const {
  // Also the answer for an empty garage.
  eCarTier highest = eCarTier::TIER_1;
  for (const CarGaragePtr& car : CarsOwned) highest = std::max(highest, car->GetBaseCarTier());
  return highest;
}

bool PlayerProfile::OwnsACarInEveryTier() const {
  // One flag for each tier, all false at first; a single one left false means that a tier is
  // missing. Tiers serve as indices, so a car's tier must lie below MAX_CAR_TIERS.
  std::array<bool, static_cast<size_t>(eCarTier::MAX_CAR_TIERS)> owned{};
  for (const CarGaragePtr& car : CarsOwned) owned[static_cast<size_t>(car->GetBaseCarTier())] = true;
  return !IsAmong(false, owned);
}

// ---- New cars

void PlayerProfile::AddToTransactionHistory(const std::string& item, int deltaCash, int deltaGold) {
  // Kept as one line of text: item "x" for 500 cash becomes "x,-500,0" when the caller passes the
  // cost as a negative change.
  TransactionHistory.push_back(Format("{0},{1},{2}", item, deltaCash, deltaGold));
}

// A car that was won while it was on order comes only once; loved upgrades that were paid for come, too.
void PlayerProfile::GiveCar(const std::string& carDBKey, int colourIndex, int liveryColorIndex,
                            bool alreadyOwn, bool carIsLoved) {
  // Emptying the garage takes away the lent car, so the selection must move to the new key at
  // once. The search below then finds nothing, and the car is created even if it is the same model
  // as the lent one.
  if (!HasBoughtFirstCar && !alreadyOwn) {
    CarsOwned.clear();
    PlayerProfileData::CurrentlySelectedCarDBKey = carDBKey;
    HasBoughtFirstCar = true;
  }
  if (CurrentlySelectedCarDBKey().empty()) PlayerProfileData::CurrentlySelectedCarDBKey = carDBKey;
  if (!alreadyOwn) {
    CarGaragePtr car = GetCarFromID(carDBKey);
    // From here on it means that the car was found in the garage, which is what the event reports.
    // A car found there keeps its colours.
    alreadyOwn = car != nullptr;
    if (!car) {
      car = CarsOwned.emplace_back(std::make_shared<CarGarageInstance>(carDBKey));
      car->AppliedColourIndex = colourIndex;
      car->AppliedLiveryColorIndex = liveryColorIndex;
    }
    if (carIsLoved) {
      CarUpgradeStatus::UpgradeCarToLoved(car->UpgradeStatus);
      car->UpdatePPIndex();
    }
    // Comes after the loved upgrades, since the car may be the current one and the setup copies
    // its levels.
    UpdateCurrentCarSetup();
  }
  PlayerGivenCar({carDBKey, alreadyOwn, carIsLoved});
}

void PlayerProfile::GiveInitialCar() {
  if (!CarsOwned.empty()) return;
  // Each level is both owned and fitted: the fourth type starts at 0, the fifth at 5.
  static constexpr int kLevels[] = {2, 2, 2, 0, 5, 5, 2};  // by eUpgradeType
  const CarGaragePtr& car = CarsOwned.emplace_back(std::make_shared<CarGarageInstance>("FordMustangGT390"));
  for (size_t type = 0; type < std::size(kLevels); type++)
    car->UpgradeStatus[type] = {kLevels[type], kLevels[type]};
  SetCurrentlySelectedCarDBKey(car->CarDBKey);
}

// ---- Buying upgrades

bool PlayerProfile::CanBuyUpgrade(int cashCost, int goldCost, CostType costing) const {
  // CASHANDGOLD needs both sums: with costs of 500 cash and 3 gold, 500 cash and 2 gold aren't
  // enough. FREE and NONE ask for neither, so they pass whatever the costs say.
  const bool cash = costing == CostType::CASH || costing == CostType::CASHANDGOLD;
  const bool gold = costing == CostType::GOLD || costing == CostType::CASHANDGOLD;
  return (!cash || GetCurrentCash() >= cashCost) && (!gold || GetCurrentGold() >= goldCost);
}

void PlayerProfile::OrderUpgrade(const CarGarageInstance& car, eUpgradeType type, CostType costType,
                                 int cashCost, int goldCost) {
  const CarGaragePtr current = GetCurrentCar();
  if (costType == CostType::CASH || costType == CostType::CASHANDGOLD) {
    SpendCash(cashCost);
    current->MoneySpentOnUpgrades += cashCost;
  }
  if (costType == CostType::GOLD || costType == CostType::CASHANDGOLD) SpendGold(goldCost);
  // A free upgrade is good for one stage, the one after the level owned: a part at level 2 uses up
  // one for stage 3.
  if (costType == CostType::FREE) SubtractFreeUpgrade(car.StatusOf(type).levelOwned + 1);
  // Compares the count before it rises, so the event is logged when a car's count goes from 0 to
  // 1.
  if (current->NumUpgradesBought++ == 0) Log::AnEvent(Events::Bought1stUpgrade);
  HasBoughtFirstUpgrade = true;
}

bool PlayerProfile::GiveUpgrade(const std::string& carDBKey, eUpgradeType type) {
  const CarGaragePtr car = GetCarFromID(carDBKey);
  if (!car) return false;
  int& level = car->StatusOf(type).levelOwned;  // may have risen while the part was on its way
  // Raises the level as it is at arrival, not as it was when ordered. At the top level it stays
  // there, and the call still returns true. The fitted level isn't touched.
  level = std::min(level + 1, CarUpgradeData::NUM_UPGRADE_LEVELS);
  UpdateCurrentCarSetup();
  return true;
}

// ---- Deliveries

bool PlayerProfile::DeliverCarNow(const std::string& carDBKey) {
  return PayForDelivery({.arrivalType = ArrivalType::Car, .carId = carDBKey});
}
bool PlayerProfile::DeliverUpgradeNow(const std::string& carDBKey, eUpgradeType type) {
  return PayForDelivery({.arrivalType = ArrivalType::Upgrade, .carId = carDBKey, .upgradeType = type});
}
bool PlayerProfile::PayForDelivery(const Arrival& wanted) {
  // The wanted arrival carries only the type, the car and, for a part, its upgrade type; the price
  // is taken from the queued one that equals it.
  const auto arrival =
      std::ranges::find_if(ArrivalQueue, [&](const Arrival& each) { return each.Equals(wanted); });
  // Nothing is on its way, so there is nothing to pay and no reason to refuse.
  if (arrival == ArrivalQueue.end()) return true;
  const int gold = arrival->GetGoldCostForSkip();
  // Asked before spending: with a price of 4 and 3 gold held, nothing is taken.
  if (GetCurrentGold() < gold) return false;
  SpendGold(gold);
  return true;
}
