// Which picture of a car is wanted.
#pragma once

#include "engine/base/reflect.h"

// "Left" and "Right" say on which side of the screen the car stands: it faces the middle.
ENUM(CarSnapshotType, Default, VSScreenRight, VSScreenLeft, PrizeCar, BundleOfferCarLeft, BundleOfferCarRight)

struct CarSnapshotConfig {
  CarSnapshotType Type = CarSnapshotType::Default;
  int Size = 256;         // its width
  bool IsRivals = false;  // who is drawn at random: nobody needs it for long

  int Height() const { return Type == CarSnapshotType::Default ? Size : Size / 2; }
};
