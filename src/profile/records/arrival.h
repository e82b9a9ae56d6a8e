// A car or a part that the player has bought and waits for.
#pragma once

#include "cars/car_upgrade_data.h"
#include "engine/base/date_time.h"

ENUM(ArrivalType, Void, Car, Upgrade)

class Arrival {
 public:
  int AssociatedPushNotification = -1;  // its number; -1 without one
  bool hasArrived = false;              // stored, but stays false: what has arrived no longer stands here
  float deliveryTimeSecs = 0;           // the wait as it was when it began
  DateTime dueTime;                     // by the WaitClock
  ArrivalType arrivalType = ArrivalType::Void;
  std::string carId;  // the car that comes, or that gets the part
  int ColourIndex = 0;
  bool Loved = false;
  eUpgradeType upgradeType = eUpgradeType::ENGINE;
  bool doesAutoTickDown = true;

  // What is ordered twice is the same delivery, whenever it comes and whatever its colour.
  bool Equals(const Arrival& other) const;

  int GetRemainingSeconds() const;  // negative once it is due
  int GetRemainingMinutes() const;  // 1 for any part of the last one
  int GetGoldCostForSkip() const { return GetGoldCostForSkip(static_cast<float>(GetRemainingSeconds())); }
  static int GetGoldCostForSkip(float seconds);

  void VisitFields(FieldVisitor& fields) {
    fields("apn", AssociatedPushNotification)("hasa", hasArrived)("dlts", deliveryTimeSecs)("duet", dueTime);
    fields("arvt", arrivalType)("cari", carId)("coli", ColourIndex)("love", Loved)("upgt", upgradeType);
    fields("datd", doesAutoTickDown);
  }
};
