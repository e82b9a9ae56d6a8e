// The lights count down while the drivers look for their launch revs.
#pragma once

#include "race_scene/race/race_state_machine.h"

class BubbleMessage;

class RaceStateCountdown : public RaceStateBase {
 public:
  explicit RaceStateCountdown(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::countdown) {}

  void Enter() override;
  void Exit() override;
  void FixedUpdate() override;

 private:
  void RaceStartFromTrafficLightsEventHandler() { mStartRaceFromTrafficLightSignal = true; }
  void ShowThrottleHint();

  bool mStartRaceFromTrafficLightSignal = false, mShownInstruction = false;
  Ref<BubbleMessage> mThrottleMessage;
};
