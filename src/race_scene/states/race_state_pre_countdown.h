// The HUD slides in, and the cars idle until the player touches the throttle.
#pragma once

#include "race_scene/race/race_state_machine.h"

class RaceStatePreCountdown : public RaceStateBase {
 public:
  explicit RaceStatePreCountdown(RaceStateMachine& machine)
      : RaceStateBase(machine, RaceStateEnum::precountdown) {}

  void Enter() override;
  void FixedUpdate() override;
};
