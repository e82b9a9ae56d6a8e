// Prepares a scene that was just loaded, behind the loading overlay: the cars one after the other, then the HUD.
#pragma once

#include "race_scene/race_state_machine.h"

class RaceStateSetup : public RaceStateBase {
 public:
  explicit RaceStateSetup(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::setup) {}

  void Enter() override;
  void FixedUpdate() override;
  void CleanDown() override;
};
