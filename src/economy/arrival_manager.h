// The cars and parts on their way to the player. Hands them over when they are due.
//
//   Arrival car{.deliveryTimeSecs = 120, .arrivalType = ArrivalType::Car, .carId = key};
//   ArrivalManager::Instance().AddArrival(car);
//
// They stand in the profile, the next one first, and wait while the game is closed. What comes in the middle
// of a race, a story or another message waits until that is over.
#pragma once

#include <optional>

#include "core/singleton.h"
#include "profile/records/arrival.h"

class ArrivalManager : public Singleton<ArrivalManager> {
 public:
  using Arrivals = std::vector<Arrival>;

  static inline Event<const Arrivals&> Delivered;  // by themselves, when their time was over

  void AddArrival(Arrival arrival);  // due when its time has passed from now on
  void RemoveArrival(const Arrival& arrival);
  void RemoveCar(const std::string& carKey);
  void RemoveUpgrade(const std::string& carKey, eUpgradeType upgrade);
  void ResetAllArrivals();  // every wait begins anew

  // Null when there is none.
  Arrival* GetArrival(const Arrival& matches);
  Arrival* GetArrivalForCar(const std::string& carKey);
  Arrival* GetArrivalForUpgrade(const std::string& carKey, eUpgradeType upgrade);
  bool isCarOnOrder(const std::string& carKey) { return GetArrivalForCar(carKey) != nullptr; }
  bool isUpgradeOnOrder(const std::string& carKey, eUpgradeType upgrade) {
    return GetArrivalForUpgrade(carKey, upgrade) != nullptr;
  }
  int HowManyCarsAreOnOrder() const;

  // How long it takes; nothing when it isn't on order.
  std::string getTimeStringTilCarDelivery(const std::string& carKey);  // 2:05
  void GetTimeUntilDelivery(const std::string& carKey, int& minutes, int& seconds);
  void GetTimeUntilDelivery(const std::string& carKey, eUpgradeType upgrade, int& minutes, int& seconds);

  // The player watches a video to wait less for this one; then he has, and is given it when it is due.
  void RequestPriorityDelivery(const Arrival& priorityItem);
  std::optional<Arrival> ReduceDeliveryTime(int seconds);

  void OnProfileChanged();

 private:
  void OnFrame() override;

  void DeliveryArrived(const Arrivals& arrived);

  std::optional<Arrival> mPriorityItem;
};
