// The cars stand on the line while the cameras introduce them. A click cuts that short; a restart begins here.
#pragma once

#include "race_scene/race_state_machine.h"

class RaceStateEnter : public RaceStateBase {
 public:
  explicit RaceStateEnter(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::enter) {}

  void Enter() override;
  void Exit() override;
  void FixedUpdate() override;

 private:
  void PlaceCars();
  void SetupTyreSmoke();
  void ResetAudio();
  void PlayIntro();
  void PreLightsSequenceEnd();

  bool mDoneChatter = false, mSwitchToPreCountdown = false;
};
