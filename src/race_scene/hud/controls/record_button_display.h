// The button that records a video of the race. It is there until the countdown, where the device can record.
#pragma once

#include "engine/object/component.h"

class AnimLoader;
class Sprite;

class RecordButtonDisplay : public Component {
 public:
  void Reset();
  void NotifyWaiting() { PlayOnce(WaitingAnimation); }
  void NotifyRecording() { PlayOnce(RecordingAnimation); }
  void NotifyRaceStart();
  bool IsHidden() const { return mHide; }

 private:
  void OnCreate() override;
  void PlayOnce(AnimLoader* animation);
  void ApplyButtonState();

  Ref<Sprite> RecordButton;
  Ref<AnimLoader> WaitingAnimation, RecordingAnimation, RaceStartAnimation;

  bool mHide = false, mRecordingAvailable = false;
  std::vector<Ref<AnimLoader>> mPlayed;  // since the last reset

  FIELDS(Component, RecordButton, WaitingAnimation, RecordingAnimation, RaceStartAnimation)
};
