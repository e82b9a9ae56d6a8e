// What a car's record says of its weight, its size and how its body leans.
#pragma once

#include "engine/base/reflect.h"

struct ChassisData {
  float Mass = 1500.0f;       // kilograms
  float CosmeticMass = 0.0f;  // what the player is told; 0 stands for the mass
  float DragCoefficient = 0.31f;
  float Width = 1.78f;
  float Height = 1.28f;
  float LongitudinalBodyRollScaleFactor = 0.34f;          // degrees for each m/s^2
  float LongitudinalBodyRollDamping = 0.94f;              // share of the last step's lean that is kept
  float LongitudinalBodyRollScaleDownWithSpeed = 150.0f;  // mph at which the lean has gone

  RECORD(Mass, CosmeticMass, DragCoefficient, Width, Height, LongitudinalBodyRollScaleFactor,
         LongitudinalBodyRollDamping, LongitudinalBodyRollScaleDownWithSpeed)
};
