// Records a driver's inputs, or plays them back into another car at the same steps, which then runs the same
// race.
//
// Each step: run the car, add the inputs that it was given, FixedUpdate. Playing: fill the inputs, run the
// car, FixedUpdate.
#pragma once

#include <memory>

#include "cars/physics/driver_inputs.h"
#include "cars/replay/network_replay_data.h"
#include "engine/base/reflect.h"

ENUM(eReplayMode, RECORD_MODE, PLAY_MODE)
ENUM(eReplayPhase, GRID_PHASE, RACE_PHASE)

class NetworkReplay {
 public:
  explicit NetworkReplay(std::string replayVersion = {});

  void Start();                       // counts from 0
  void SetPhase(eReplayPhase phase);  // goes on counting if it did
  void Reset();                       // back to the grid, and stopped; what was recorded stays
  void FixedUpdate() {
    if (running) physicsFrameIndex++;
  }

  void AddGridFrameData(const DriverInputs& inputs);  // only changes of the throttle
  void AddRaceFrameData(const DriverInputs& inputs);  // only gears and nitrous
  void FillCarInputsGrid(DriverInputs& inputs);
  void FillCarInputsRace(DriverInputs& inputs);
  bool CheckHaveReplayData();

  std::shared_ptr<NetworkReplayData> ReplayData;  // handed on after the race
  eReplayMode ReplayMode = eReplayMode::RECORD_MODE;
  bool running = false;
  int physicsFrameIndex = 0;
  bool HasWarnedOutOfData = false;

 private:
  std::vector<ReplayEvent>& CurrentData() {
    return mPhase == eReplayPhase::GRID_PHASE ? ReplayData->GridReplayData : ReplayData->RaceReplayData;
  }
  void Add(const DriverInputs& inputs);
  const ReplayEvent* TakeDueEvent();

  eReplayPhase mPhase = eReplayPhase::GRID_PHASE;
  size_t mReplayBufferIndex = 0;  // the next event to play
  bool mThrottleToggle = false;   // the throttle is held on the grid
};
