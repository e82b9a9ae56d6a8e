#include "economy/arrival_manager.h"

#include "profile/player_profile.h"

template <class Condition>
static Arrival* Find(Condition condition) {
  PlayerProfile* player = PlayerProfile::Active();
  if (!player) return nullptr;
  const auto found = std::ranges::find_if(player->ArrivalQueue, condition);
  return found == player->ArrivalQueue.end() ? nullptr : &*found;
}

Arrival* ArrivalManager::GetArrivalForCar(const std::string& carDBKey) {
  return Find([&](const Arrival& arrival) {
    return arrival.arrivalType == ArrivalType::Car && arrival.carId == carDBKey;
  });
}
Arrival* ArrivalManager::GetArrivalForUpgrade(const std::string& carDBKey, eUpgradeType type) {
  return Find([&](const Arrival& arrival) {
    return arrival.arrivalType == ArrivalType::Upgrade && arrival.carId == carDBKey &&
           arrival.upgradeType == type;
  });
}
