// Cars for tests of the physics: a plain one, and its physics ready to run.
#pragma once

#include "cars/car_info.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/physics/car_physics.h"

inline CarInfo TestCar() {
  CarInfo car;
  car.Key = "TestCar";
  car.BasePerformanceIndex = 250;
  car.FlyWheelPower = 330;
  car.BaseRedlineRPM = 6600;
  car.OptimalLaunchRPM = 4700;
  car.TransmissionLoss = 12;
  car.BaseEngineData.BaseTorqueCurve =
      Curve({{1000, 180, 0.06f, 0.06f}, {3600, 305, 0, 0}, {7000, 235, 0, 0}});
  car.BaseChassisData.Mass = 1420;
  car.BaseGearBoxData.GearRatios = {3.6f, 2.2f, 1.6f, 1.25f, 1.0f};
  // One speed for each gear. The last is never a change, but it is kept as the top gear's entry.
  car.BaseGearBoxData.DebugChangeGearAtMPH = {38, 62, 85, 108, 135};
  car.BaseTyreData.TireGripMax = 4600;
  car.BaseTyreData.WheelSpinGripCurve = Curve::Linear(0, 1, 1, 0.7f);
  car.BaseTyreData.RPMVsExtraWheelSpinCurve = Curve({{1000, 0, 0, 0}, {5000, 0, 0, 0}, {7000, 0.5f, 0, 0}});
  car.BaseNitrousData.Duration = 1.5f;
  return car;
}

struct ReadyCar {
  explicit ReadyCar(CarInfo info = TestCar()) : Info(std::move(info)), Creator(Info, Physics) { Restart(); }
  void Restart(const CarUpgradeSetup& setup = {}) {
    // The base values come first, then the upgrades on top, and the reset last so that the car
    // starts from the finished data.
    Creator.InitialiseCarPhysics(setup);
    Creator.ApplyCarUpgrades(setup);
    Physics.ResetPhysics();
  }
  void Step(DriverInputs inputs, int steps = 1) {
    for (int i = 0; i < steps; i++) {
      // Set again before each step, so the buttons count as held for all of them.
      Physics.DriverInputs = inputs;
      Physics.RunCarPhysics();
    }
  }
  void RevTo(float rpm) {  // in neutral, and held there
    // Holds the engine at these revs while the car waits, so one step is enough to get there.
    Physics.Engine.AutoLauchRPM = rpm;
    Step({.Throttle = 1});
  }
  // Revs must be set before the race starts. The step that shifts into first then launches the car
  // and starts its clock.
  void Launch(float rpm) {
    RevTo(rpm);
    Physics.RaceStartedEventHandler();
    Step({.Throttle = 1, .GearChangeUp = true});
  }

  // Creator is built from the other two, so it must stay last.
  CarInfo Info;
  CarPhysics Physics;
  CarPhysicsSetupCreator Creator;
};

constexpr DriverInputs kFullThrottle{.Throttle = 1};
constexpr DriverInputs kShiftUp{.Throttle = 1, .GearChangeUp = true};
