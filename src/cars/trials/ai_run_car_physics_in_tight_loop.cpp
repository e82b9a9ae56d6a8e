/*
 * Runs a car and its AI driver through the grid and the race without waiting for real time, and
 * records the inputs. The calls go in order: StartTightLoopRun, RevUpPhase, Execute. Both phases
 * share Step and differ in which recording method it is given.
 */
#include "cars/trials/ai_run_car_physics_in_tight_loop.h"

#include "cars/physics/ai_player.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/base_run_car_physics_in_tight_loop.h"

AIRunCarPhysicsInTightLoop::AIRunCarPhysicsInTightLoop(CarPhysics& car, AIPlayer& player)
    : mCar(car), mPlayer(player) {
  mPlayer.IsTightLoopRun = true;
}

void AIRunCarPhysicsInTightLoop::StartTightLoopRun() {
  mCar.ResetPhysics();
  mPlayer.Reset();
  // Begins an empty recording but carries over the version of the old one.
  replayData = NetworkReplay(replayData.ReplayData->replayVersion);
}

// The driver decides first, then the car moves, and the inputs it was given are recorded, so each
// entry belongs to the step just run.
void AIRunCarPhysicsInTightLoop::Step(void (NetworkReplay::*record)(const DriverInputs&)) {
  mPlayer.DoUpdate();
  mCar.DriverInputs = mPlayer.DriverInputs();
  mCar.RunCarPhysics();
  (replayData.*record)(mCar.DriverInputs);
  replayData.FixedUpdate();
}

void AIRunCarPhysicsInTightLoop::RevUpPhase(int steps) {
  replayData.Start();
  for (int i = 0; i < steps; i++) Step(&NetworkReplay::AddGridFrameData);
  mCar.RaceStartedEventHandler();
  mPlayer.RaceStartedEventHandler();
}

bool AIRunCarPhysicsInTightLoop::Execute() {
  replayData.SetPhase(eReplayPhase::RACE_PHASE);
  replayData.Start();
  for (int i = 0; mCar.DistanceTravelled < distanceOfTest; i++) {
    // Gives up after 30000 race steps; without this, a car that stalls would loop for good.
    if (i == BaseRunCarPhysicsInTightLoop::kTenMinutes) return false;
    Step(&NetworkReplay::AddRaceFrameData);
  }
  return true;
}
