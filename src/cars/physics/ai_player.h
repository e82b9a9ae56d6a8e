// Drives a car by itself: revs on the grid, launches, changes up near peak power, fires its nitrous once, and
// stops. Call DoUpdate once for each step, and give its inputs to the car before the car's own step.
#pragma once

#include "cars/physics/ai_driver_data.h"
#include "cars/physics/driver_inputs.h"

class CarPhysics;

class AIPlayer {
 public:
  explicit AIPlayer(CarPhysics& car) : mCar(car) { Reset(); }

  void Reset();
  void DoUpdate();
  // What the race tells.
  void RaceCountdownStarted();
  void RaceStartedEventHandler() { mSignalRaceStart = true; }
  void RaceEndedEventHandler();

  const ::DriverInputs& DriverInputs() const { return mDriverInputs; }

  AIDriverData SetupData;
  float FireMyNitrousAtThisMPH = 60;
  bool IsTightLoopRun = false;  // seeks its launch RPM at once

 private:
  enum class Behaviour { Rev, ReduceWheelSpin, Race, Stop };

  void Enter(Behaviour behaviour);
  bool HasLaunched() const;
  float UpdateRevHovering();
  float HoldLaunchRPM();
  float Blip();

  CarPhysics& mCar;
  ::DriverInputs mDriverInputs;
  Behaviour mBehaviour = Behaviour::Rev;
  bool mSignalRaceStart = false;
  float mChangeUpRPM = 0;
  // On the grid
  bool mRevvingUp = true;
  bool mCountdownStarted = false;
  bool mSeekRevRange = false;
  float mGridPreSeekTime = 0;  // seconds, as the next
  float mEagerNextTime = 0;
};
