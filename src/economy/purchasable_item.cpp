/*
 * Gives, checks and takes back what a product stands for, through a table with a row for each
 * ProductType. PurchasableItem finds its row by its type and hands its Value to the functions
 * there; a type outside the table counts as not owned, and nothing is given or taken for it. Apply
 * asks for ownership first, so what the player has already is not given again.
 */
#include "economy/purchasable_item.h"

#include <optional>

#include "economy/fuel_manager.h"
#include "profile/player_profile.h"

namespace {

struct CarValue {
  std::string Key;
  bool IsLoved;
};
// Nothing when it isn't one.
std::optional<CarValue> ReadCar(const std::string& value) {
  const size_t colon = value.find(':');
  if (colon == std::string::npos) return std::nullopt;
  // A second colon would end the flavour; without one the count runs past the end of the text and
  // substr stops there. In "FordGT:loved" the colon is at 6 and the flavour starts at 7.
  const std::string flavour = value.substr(colon + 1, value.find(':', colon + 1) - colon - 1);
  if (flavour != "loved" && flavour != "unloved") return std::nullopt;
  return CarValue{value.substr(0, colon), flavour == "loved"};
}

bool HasCar(const std::string& value) {
  const std::optional<CarValue> wanted = ReadCar(value);
  const CarGaragePtr car = wanted ? PlayerProfile::Active()->GetCarFromID(wanted->Key) : nullptr;
  // Asked for unloved, the car will do in whatever state it is. Asked for loved, an unloved one
  // counts as not owned, so Apply goes on to GiveCar, which upgrades it.
  return car && (!wanted->IsLoved || CarUpgradeStatus::IsCarLovedOrBetter(car->UpgradeStatus));
}
void GiveCar(const std::string& value) {
  const std::optional<CarValue> wanted = ReadCar(value);
  if (!wanted) return;
  PlayerProfile& player = *PlayerProfile::Active();
  if (const CarGaragePtr car = player.GetCarFromID(wanted->Key)) {
    if (wanted->IsLoved) {
      CarUpgradeStatus::UpgradeCarToLoved(car->UpgradeStatus);
      car->UpdatePPIndex();
    }
  } else {
    player.GiveCar(wanted->Key, 0, 0, false, wanted->IsLoved);
    player.RemoveAllPiecesOfIncompletePrizeCar(wanted->Key);
  }
  player.UpdateCurrentPhysicsSetup();
}

bool HasTank(const std::string&) {
  return PlayerProfile::Active()->HasUpgradedFuelTank;
}
void GiveTank(const std::string&) {
  PlayerProfile& player = *PlayerProfile::Active();
  FuelManager& fuel = FuelManager::Instance();
  player.HasUpgradedFuelTank = true;
  // The refill comes once for a profile: exchange answers the old flag, so a tank bought again
  // after it was revoked is not filled a second time.
  if (!std::exchange(player.HasReceivedFuelTankUpgradeRefill, true))
    fuel.FillTank(FuelAnimationLockAction::DONTCARE);
  fuel.OnFuelTankUpgraded();
}
void TakeTank() {
  Player().HasUpgradedFuelTank = false;
  FuelManager::Instance().OnFuelTankUpgradeRevoked();
}

struct Behaviour {
  bool (*IsOwned)(const std::string& value);
  void (*Give)(const std::string& value);
  void (*Take)();  // null for what he keeps
};
constexpr Behaviour kBehaviours[] = {
    {HasCar, GiveCar, nullptr}, {HasCar, GiveCar, nullptr}, {HasTank, GiveTank, TakeTank}};  // by ProductType

const Behaviour* BehaviourOf(ProductType type) {
  const auto place = static_cast<size_t>(type);
  return place < std::size(kBehaviours) ? &kBehaviours[place] : nullptr;
}

}  // namespace

bool PurchasableItem::IsOwned() const {
  const Behaviour* behaviour = BehaviourOf(Type);
  return behaviour && behaviour->IsOwned(Value);
}
void PurchasableItem::Apply() const {
  const Behaviour* behaviour = BehaviourOf(Type);
  if (!behaviour || behaviour->IsOwned(Value)) return;
  behaviour->Give(Value);
}
void PurchasableItem::Revoke() const {
  const Behaviour* behaviour = BehaviourOf(Type);
  if (!behaviour || !behaviour->Take || !behaviour->IsOwned(Value)) return;
  behaviour->Take();
}
