// Keeps the game silent while nobody looks at it.
#pragma once

#include "platform/application_manager.h"

class AndroidApplicationManager : public ApplicationManager {
 public:
  void ScreenLockMessage(const std::string& message);  // "LOCK" and "UNLOCK" come from the device

 private:
  void OnStart() override;
  void ApplicationPaused(bool paused) override;
  void OnAppFocus(bool focused) override;
  void UpdateAudio();
  Routine DelayResumeAudio();
  bool IsAttended() const { return mIsFocused && !mIsLocked && !mIsPaused; }

  bool mIsFocused = true, mIsLocked = false, mIsPaused = false;

  METHODS(Component, ScreenLockMessage)
};
