// A whole race of one car and its driver, run at once and recorded: the time that an opponent will drive.
#pragma once

#include "cars/physics/physics_constants.h"
#include "cars/trials/network_replay.h"

class AIPlayer;
class CarPhysics;

class AIRunCarPhysicsInTightLoop {
 public:
  static constexpr int kFramesToRev = 230;

  AIRunCarPhysicsInTightLoop(CarPhysics& car, AIPlayer& player);

  void StartTightLoopRun();
  void RevUpPhase(int steps = kFramesToRev);  // holds the launch RPM for a while, then starts the race
  bool Execute();                             // to the line; false when the car can't get there

  float distanceOfTest = PhysicsConstants::QUARTER_MILE_DISTANCE;
  NetworkReplay replayData;

 private:
  void Step(void (NetworkReplay::*record)(const DriverInputs&));

  CarPhysics& mCar;
  AIPlayer& mPlayer;
};
