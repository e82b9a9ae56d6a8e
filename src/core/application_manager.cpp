#include "core/application_manager.h"

#include "engine/sound/sound.h"
#include "engine/sound/sound_bus.h"

COMPONENT(ApplicationManager)

namespace {

SoundBus* AllSounds() {
  return Sound::Bus("Audio");
}

}  // namespace

void ApplicationManager::OnAppPause(bool paused) {
  if (!paused) DidBecomeActiveEvent();
  mIsPaused = paused;
  UpdateAudio();
}
void ApplicationManager::OnAppFocus(bool focused) {
  mIsFocused = focused;
  UpdateAudio();
}
void ApplicationManager::ScreenLockMessage(const std::string& message) {
  if (message == "LOCK") mIsLocked = true;
  if (message == "UNLOCK") mIsLocked = false;
  UpdateAudio();
}

// Silence comes at once, and sound a moment after the last obstacle is gone.
void ApplicationManager::UpdateAudio() {
  if (!AllSounds()) return;
  if (!IsAttended())
    AllSounds()->SetMuted(true);
  else if (AllSounds()->IsMuted())
    StartRoutine(DelayResumeAudio(), "DelayResumeAudio");
}

Routine ApplicationManager::DelayResumeAudio() {
  co_await Seconds(0.5f);
  if (IsAttended()) AllSounds()->SetMuted(false);
}
