// Tells the player of the cars and parts that have arrived, and leads him to them.
#pragma once

#include <optional>

#include "engine/object/component.h"
#include "profile/records/arrival.h"
#include "ui/popups/pop_up.h"

class ArrivalPopUps : public Component {
 private:
  void OnCreate() override;

  void NotifyUserOfDelivery(const std::vector<Arrival>& arrived);
  PopUp PopUpFor(const std::vector<std::string>& cars, const std::vector<std::string>& upgradedCars,
                 bool isForCurrentCar);
  void delegateFunctionConfirm();
  void delegateFunctionFail() { mDelegateArrival.reset(); }
  void delegateFunctionSocial();

  std::optional<Arrival> mDelegateArrival;  // what the player is offered to look at
};
