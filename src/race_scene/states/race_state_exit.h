// Silences the race, waits two steps, takes it down, and loads the scene that was asked for.
#pragma once

#include "race_scene/race/race_state_machine.h"

class RaceStateExit : public RaceStateBase {
 public:
  explicit RaceStateExit(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::exit) {}

  void Enter() override;
  void FixedUpdate() override;

 private:
  void CleanUp();

  int mWaitFrames = 0;
};
