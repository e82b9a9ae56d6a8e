// A group of sounds that are made louder, faded, re-pitched and muted together, such as all engines.
#pragma once

#include <string>

// A bus exists as soon as an event names it. Its name tells where it belongs: what is done to
// "Audio_SFXAudio" is done to "Audio_SFXAudio_Engines", too. Volume, fade, pitch and mute are factors of
// their own: none changes another.
class SoundBus {
 public:
  SoundBus(std::string name, const SoundBus* parent) : mName(std::move(name)), mParent(parent) {}

  const std::string& Name() const { return mName; }

  float Volume() const { return mVolume; }
  void SetVolume(float volume) { mVolume = volume; }  // below 0 is kept, and heard as 0
  float Pitch() const { return mPitch; }
  void SetPitch(float pitch) { mPitch = pitch; }
  bool IsMuted() const { return mMuted; }
  void SetMuted(bool muted) { mMuted = muted; }

  // From where the fade stands to full or to silence, in seconds of the game's time: at once for 0. The curve
  // is how far it gets in half the time, so 0.5 is straight.
  void FadeIn(float seconds, float curve = 0.5f) { FadeTo(1, seconds, curve); }
  void FadeOut(float seconds, float curve = 0.5f) { FadeTo(0, seconds, curve); }
  float Fade() const { return mFade; }

  // ---- For the mixer
  void Advance(float seconds);  // moves the fade, and works out what is heard; parents first
  float HeardVolume() const { return mHeardVolume; }
  float HeardPitch() const { return mHeardPitch; }

 private:
  void FadeTo(float target, float seconds, float curve);

  std::string mName;
  const SoundBus* mParent;
  float mVolume = 1, mPitch = 1, mFade = 1;
  bool mMuted = false;
  float mFadeFrom = 1, mFadeTo = 1, mFadeLength = 0, mFadeTime = 0, mFadeCurve = 0.5f;
  float mHeardVolume = 1, mHeardPitch = 1;  // with all parents
};
