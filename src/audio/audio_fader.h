// One fade of a bus's volume, from wherever that stands when the delay is over.
#pragma once

class SoundBus;

class AudioFader {
 public:
  AudioFader(float volume, float duration, float delay)
      : mTargetVolume(volume), mDuration(duration), mDelay(delay) {}

  bool Update(SoundBus& bus);  // once in a frame; true when it has finished

 private:
  float mStartVolume = -1;  // until the fade begins
  float mTargetVolume, mDuration, mDelay;
  float mElapsed = 0;
};
