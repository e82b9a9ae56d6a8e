#include "audio/android_application_manager.h"

#include "engine/sound/sound.h"
#include "engine/sound/sound_bus.h"
#include "platform/android_device.h"

COMPONENT(AndroidApplicationManager)

namespace {

SoundBus* AllSounds() {
  return Sound::Bus("Audio");
}

}  // namespace

void AndroidApplicationManager::OnStart() {
  StartRoutine(AndroidDevice::FlickerOnQuitFix());
}

void AndroidApplicationManager::ApplicationPaused(bool paused) {
  mIsPaused = paused;
  UpdateAudio();
}
void AndroidApplicationManager::OnAppFocus(bool focused) {
  mIsFocused = focused;
  UpdateAudio();
}
void AndroidApplicationManager::ScreenLockMessage(const std::string& message) {
  if (message == "LOCK") mIsLocked = true;
  if (message == "UNLOCK") mIsLocked = false;
  UpdateAudio();
}

// Silence comes at once, and sound a moment after the last obstacle is gone.
void AndroidApplicationManager::UpdateAudio() {
  if (!AllSounds()) return;
  if (!IsAttended())
    AllSounds()->SetMuted(true);
  else if (AllSounds()->IsMuted())
    StartRoutine(DelayResumeAudio(), "DelayResumeAudio");
}

Routine AndroidApplicationManager::DelayResumeAudio() {
  co_await RealSeconds(0.5f);  // the race that he comes back to is paused
  if (IsAttended()) AllSounds()->SetMuted(false);
}
