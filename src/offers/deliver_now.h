// The way out of waiting for a car or a part: gold, or a video.
#pragma once

#include "profile/records/arrival.h"
#include "ui/popups/pop_up.h"

class DeliverNow {
 public:
  // The question, for the caller to show. onDelivered is called after the gold was paid or asked for.
  static PopUp GetPopup(const Arrival& arrival, const PopUpButtonAction& onDelivered);

  // Pays what the rest of the wait costs at this moment, and hands the delivery over; or offers to buy gold.
  static void doDeliver(const Arrival& arrival);

  // For measurements.
  static std::string GetItmClss(const Arrival& arrival);
  static std::string GetItm(const Arrival& arrival);

 private:
  static void doDeliverCar(Arrival arrival);
  static void doDeliverUpgrade(Arrival arrival);
  static void doWatchToSkip(const Arrival& arrival);
};
