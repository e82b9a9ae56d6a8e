// Tells the game that it goes on after a pause, and keeps it silent while nobody looks at it.
#pragma once

#include "engine/object/component.h"

class ApplicationManager : public Component {
 public:
  static inline Event<> DidBecomeActiveEvent;

  void ScreenLockMessage(const std::string& message);  // "LOCK" and "UNLOCK" come from the device

 private:
  void OnAppPause(bool paused) override;
  void OnAppFocus(bool focused) override;
  void UpdateAudio();
  Routine DelayResumeAudio();
  bool IsAttended() const { return mIsFocused && !mIsLocked && !mIsPaused; }

  bool mIsFocused = true, mIsLocked = false, mIsPaused = false;

  METHODS(Component, ScreenLockMessage)
};
