// What the player presses in a race.
#pragma once

#include "engine/object/component.h"

// What the player has asked for since the last fixed step.
struct InputState {
  bool GearChangeUp = false, GearChangeDown = false, Throttle = false, Nitrous = false;
  bool Record = false;    // only of the buttons: a video begins at once, without a step
  bool CatchAll = false;  // the throttle, Enter, or a press anywhere

  // For a frame with several steps: after the first only what is held goes on, so that a press acts once.
  void ForgetPresses() { GearChangeUp = GearChangeDown = Nitrous = false; }
};

// Collects the HUD's buttons and the mapped keys. Whoever runs the race calls PollInputs in every frame, and
// Reset before it once a step has read the state: so no press is lost between two steps.
class InputManager : public Component {
 public:
  ::InputState& InputState() { return mInputState; }
  void Reset() { mInputState = {}; }
  void PollInputs();  // adds to the state; under a pause or a popup nothing is kept for later
  void ClearUIInput() { mButtons = {}; }

  // ---- For the HUD's buttons. The throttle calls in every frame in which it is held.
  void UIPressedGearUp() { mButtons.GearChangeUp = true; }
  void UIPressedGearDown() { mButtons.GearChangeDown = true; }
  void UIPressedThrottle() { mButtons.Throttle = true; }
  void UIPressedNitrous() { mButtons.Nitrous = true; }
  void UIPressedRecord() { mButtons.Record = true; }
  void CatchAllButton() { mButtons.CatchAll = true; }
  void onPauseButton() { PausePressed(); }

  static void VideoCaptureBegan(const Ref<InputManager>& hud);

  // ---- What the HUD carries out
  Event<> PausePressed;  // by button or key
  Event<> RecordingAskedFor, RecordingBegan;

 private:
  void OnAppPause(bool paused) override;
  void StartRecording();

  ::InputState mInputState;
  ::InputState mButtons;  // since the last poll

  METHODS(Component, UIPressedGearUp, UIPressedGearDown, UIPressedThrottle, UIPressedNitrous, UIPressedRecord,
          CatchAllButton, onPauseButton)
};
