/*
 * Turns a delivery into one popup and remembers a single arrival for its buttons to lead to. The
 * Delivered event runs NotifyUserOfDelivery, which sorts the names into cars and upgraded cars,
 * picks the arrival to offer and hands the popup to Attention. The buttons answer later, through
 * the delegate methods, which work on mDelegateArrival; it has to outlive the notification, and
 * the next delivery replaces it.
 */
#include "objectives/arrival_pop_ups.h"

#include <algorithm>

#include "cars/car_database.h"
#include "economy/arrival_manager.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "handover/garage.h"
#include "objectives/new_car_photo.h"
#include "profile/player_profile.h"
#include "screens/garage/car_select/car_select_screen.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "ui/attention.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(ArrivalPopUps)

void ArrivalPopUps::OnCreate() {
  ArrivalManager::Delivered.Add(this, &ArrivalPopUps::NotifyUserOfDelivery);
}

// The first names, with dots after the last one when there are more.
static std::string ListOfCars(const std::vector<std::string>& cars) {
  // Four cars make four plain lines. Of five, the fourth name gets the dots and the fifth is left
  // out.
  constexpr size_t kLines = 4;
  std::string list;
  for (size_t i = 0; i < std::min(cars.size(), kLines); i++)
    list += cars[i] + (i + 1 == kLines && cars.size() > kLines ? " ...\n" : "\n");
  return list;
}
static std::string ListOfAll(const std::vector<std::string>& cars,
                             const std::vector<std::string>& upgradedCars) {
  constexpr size_t kLines = 5;
  std::vector<std::string> lines = cars;
  for (const std::string& car : upgradedCars) {
    // Two parts for one car format to the same line, hence AddOnce. The cars stand first, so it is
    // the upgrades that the limit of five cuts off first.
    const std::string line = LocalisationManager::Format("TEXT_ARRIVAL_UPGRADE_ARRIVED", car);
    AddOnce(lines, line);
  }
  std::string list;
  for (size_t i = 0; i < std::min(lines.size(), kLines); i++) list += lines[i] + "\n";
  return list;
}

// The price box changes before his eyes.
static bool IsLookingAt(const std::vector<Arrival>& upgrades) {
  const auto* tuning = VexaScreenManager::Live<TuningScreen>();
  return tuning && std::ranges::all_of(upgrades, [=](const Arrival& upgrade) {
           return upgrade.carId == Player().CurrentlySelectedCarDBKey() &&
                  upgrade.upgradeType == tuning->CurrentType();
         });
}

void ArrivalPopUps::NotifyUserOfDelivery(const std::vector<Arrival>& arrived) {
  // An offer left from an earlier delivery would otherwise compete on price with the new cars.
  mDelegateArrival.reset();
  std::vector<std::string> cars, upgradedCars;
  bool isForCurrentCar = true;
  const auto priceOf = [](const Arrival& arrival) {
    return CarDatabase::Instance().GetCar(arrival.carId)->BuyPrice(false);
  };
  for (const Arrival& arrival : arrived) {
    if (arrival.arrivalType == ArrivalType::Void) continue;
    const std::string name = CarDatabase::Instance().GetCarShortName(arrival.carId);
    // Stays true only while every arrival that counts belongs to the selected car.
    isForCurrentCar &= arrival.carId == Player().CurrentlySelectedCarDBKey();
    if (arrival.arrivalType == ArrivalType::Upgrade) {
      upgradedCars.push_back(name);
      if (!mDelegateArrival) mDelegateArrival = arrival;
    } else if (mDelegateArrival && priceOf(*mDelegateArrival) >= priceOf(arrival)) {
      cars.push_back(name);
    } else {  // the most expensive one comes first, and is the one to look at
      // Cars alone, priced 10, 30 and 20, end as 30, 10, 20: only the dearest is sure of its
      // place. At equal prices the earlier one stays in front.
      cars.insert(cars.begin(), name);
      mDelegateArrival = arrival;
    }
  }
  if (cars.empty() && (upgradedCars.empty() || IsLookingAt(arrived))) return;
  Attention::Await({.Says = PopUpFor(cars, upgradedCars, isForCurrentCar)});
}

PopUp ArrivalPopUps::PopUpFor(const std::vector<std::string>& cars,
                              const std::vector<std::string>& upgradedCars, bool isForCurrentCar) {
  const PopUpButtonAction confirm = {this, &ArrivalPopUps::delegateFunctionConfirm};
  const PopUpButtonAction fail = {this, &ArrivalPopUps::delegateFunctionFail};
  PopUp popUp;
  if (cars.empty() && upgradedCars.size() == 1) {
    popUp = PopUp::Named(isForCurrentCar ? "Deliveries/Upgrade" : "Deliveries/UpgradeOfAnotherCar");
    popUp.FillBody(upgradedCars.front());
    popUp.CancelAction = fail;
    // For an upgrade, delegateFunctionConfirm hands on the part but no car, so with another car
    // selected the button only drops the offer.
    popUp.ConfirmAction = isForCurrentCar ? confirm : fail;
  } else if (upgradedCars.empty()) {
    popUp = PopUp::Named(cars.size() == 1 ? "Deliveries/Car" : "Deliveries/Cars");
    popUp.FillBody(ListOfCars(cars));
    popUp.CancelAction = fail;
    popUp.ConfirmAction = confirm;
    popUp.SocialAction = {this, &ArrivalPopUps::delegateFunctionSocial};
  } else {
    popUp = PopUp::Named("Deliveries/Several");
    popUp.FillBody(ListOfAll(cars, upgradedCars));
    // With cars and upgrades mixed, or several upgrades, there is no single thing to lead to, so
    // the button just drops the offer.
    popUp.ConfirmAction = fail;
  }
  return popUp;
}

void ArrivalPopUps::delegateFunctionConfirm() {
  if (const Ref<SceneManagerShowroom> showroom = SceneManagerShowroom::IfThere())
    showroom->RemoveFeatureCarShowroomTemplateAndBunting();
  // Taken out before it is used, so a second confirmation finds nothing and is only logged.
  // Sharing a photo leaves it in place.
  const std::optional<Arrival> arrival = std::exchange(mDelegateArrival, std::nullopt);
  if (!arrival) return LogError("There is nothing to show after this delivery");
  if (arrival->arrivalType == ArrivalType::Car) {
    if (auto* cars = VexaScreenManager::Live<CarSelectScreen>()) return cars->ShowCar(arrival->carId);
    // Without a live screen to turn to the car, the wish is left in the handover before the screen
    // is opened.
    Handover::Garage.OnLoadCar = arrival->carId;
    return VexaScreenManager::Instance()->PopToOrPushScreen(ScreenID::CarSelect);
  }
  Handover::Garage.StartScreenOnCurrentOwned = true;
  Handover::Garage.StartScreenOn = arrival->upgradeType;
  if (auto* tuning = VexaScreenManager::Live<TuningScreen>())
    return tuning->GoViewUpgrade(arrival->upgradeType);
  VexaScreenManager::Instance()->PopToOrPushScreen(ScreenID::Tuning);
}
void ArrivalPopUps::delegateFunctionSocial() {
  if (mDelegateArrival) NewCarPhoto::Share(mDelegateArrival->carId);
}
