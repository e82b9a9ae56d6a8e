#include "cars/slow_start.h"

#include <limits>

#include "cars/car_rules.h"
#include "cars/physics/car_physics.h"

// A launch is felt until the second gear has taken over. Nitrous tears the wheels loose, whatever was before.
static bool BogsDown(const CarPhysics& car) {
  const float good = CarRules::Current().CarGearLightData.GoodLaunchRPMWindow * 0.5f;
  return car.Engine.HasLaunched && car.Engine.LaunchRPM <= car.OptimalLaunchRPM - good &&
         car.GearBox.CurrentGear <= 2 && !car.IsUsingNitrous;
}

// They fall until the road can turn the engine.
float SlowStart::MostRevs(const CarPhysics& car) {
  constexpr float kFall = 0.4f;  // seconds
  if (!BogsDown(car)) return std::numeric_limits<float>::infinity();
  const Engine& engine = car.Engine;
  const GearBox& gearBox = car.GearBox;
  const float ratio = Lerp(gearBox.GearRatioOld(), gearBox.GearRatioCurrent(), gearBox.Clutch);
  return std::max(Lerp(engine.LaunchRPM, engine.IdleRPM, car.SpeedMileStoneTimer.CurrentTime() / kFall),
                  car.Wheels.WheelsRPM * ratio * gearBox.GearRatioFinal());
}

float SlowStart::WheelSpin(const CarPhysics& car) {
  const bool isAtTopSpeed = car.SpeedMS > 0.98f * car.TheoreticalMaxSpeedForThisGear;
  return BogsDown(car) || isAtTopSpeed ? 0 : car.Wheels.WheelSpin;
}
