// The cars stand on the line while the cameras introduce them. A click cuts that short; a restart begins here.
#pragma once

#include "race_scene/race/race_state_machine.h"

class RaceStateEnter : public RaceStateBase {
 public:
  explicit RaceStateEnter(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::enter) {}

  void Enter() override;
  void Exit() override;
  void FixedUpdate() override;

  // The intro is heard from beside the line, with the engines held back; this gives the ear back to the camera.
  static void EndStartLineAudio();
  static void ShowCrowds(bool show);  // those that would stand in the way of the intro's cameras

 private:
  void PlaceCars();
  void ResetAudio();
  void PlayIntro();
  void PreLightsSequenceEnd();

  bool mDoneChatter = false, mSwitchToPreCountdown = false;
};
