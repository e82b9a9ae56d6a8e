// What plays waves: the speakers, or a silence in which everything still takes its time.
#pragma once

#include <memory>
#include <string>

#include "engine/base/maths.h"

// How a voice sounds at the moment.
struct VoiceSettings {
  float Volume = 0, Pitch = 1;
  float Near = 0;  // metres up to which it is heard in full; 0 for one that has no place
  Vector3 Position{0};

  bool operator==(const VoiceSettings&) const = default;
};

// What a voice plays: a wave, and another one before it, which it follows without a gap.
struct VoiceWaves {
  int Wave = 0, LeadIn = -1;
  bool Loop = false;
  float From = 0;  // seconds into the wave at which it begins the first time; only long ones can
};

class SoundMixer {
 public:
  static constexpr int kNoVoice = -1;

  virtual ~SoundMixer() = default;

  // Waves are named once. One is loaded, beside the game, from the first time that somebody asks for it. Of
  // long ones, such as music, only what is about to be heard is in memory.
  virtual int AddWave(const std::string& name) = 0;
  virtual bool Load(int wave) = 0;    // whether it is there already
  virtual void Unload(int wave) = 0;  // of one that no voice plays
  // A loaded wave's pitch is heard as the nearest whole multiple of this; 0 when it is heard as it is set.
  virtual float PitchStep(int wave) = 0;

  // A voice keeps its number until it is freed. It is heard from the next Commit on, in step with all that
  // start there. kNoVoice when all voices are taken.
  virtual int Start(const VoiceWaves& waves, const VoiceSettings& settings) = 0;
  virtual void Set(int voice, const VoiceSettings& settings) = 0;
  virtual void SetPaused(int voice, bool paused) = 0;
  virtual bool HasEnded(int voice) = 0;
  virtual void Free(int voice) = 0;

  virtual void SetListener(Vector3 position, Vector3 forward, Vector3 up) = 0;
  virtual void SetAllPaused(bool paused) = 0;
  virtual bool IsLost() { return false; }  // what it plays on has gone, and it stays silent

  // What is set between these two is heard together. The time is what has passed since the last Commit.
  virtual void Begin(float seconds) = 0;
  virtual void Commit() = 0;
};

std::unique_ptr<SoundMixer> OpenSilence();
