/*
 * Moves a bus's volume evenly to its target, one step a call, after a delay.
 */
#include "audio/audio_fader.h"

#include "engine/base/maths.h"
#include "engine/object/time.h"
#include "engine/sound/sound_bus.h"

bool AudioFader::Update(SoundBus& bus) {
  mElapsed += Time::Delta();
  const float time = mElapsed - mDelay;
  if (time < 0) return false;
  // Read only now, so changes during the delay count.
  if (mStartVolume < 0) mStartVolume = bus.Volume();
  // A duration of 0 is over at once, which keeps the division below from dividing by zero.
  const bool isOver = time >= mDuration;
  // From 1 to 0.2 over 2 seconds, the volume after 0.5 is 0.8. The last step sets the target
  // itself, so OnFrame can compare with 0 exactly.
  bus.SetVolume(isOver ? mTargetVolume : Lerp(mStartVolume, mTargetVolume, time / mDuration));
  return isOver;
}
