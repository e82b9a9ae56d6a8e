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

class SoundMixer {
 public:
  static constexpr int kNoVoice = -1;

  virtual ~SoundMixer() = default;

  // Waves are named once. One is loaded, beside the game, from the first time that somebody asks for it.
  virtual int AddWave(const std::string& name) = 0;
  virtual bool Load(int wave) = 0;  // whether it is there already

  // A voice keeps its number until it is freed. It is heard from the next Commit on, in step with all that
  // start there. With a lead-in (a wave, or -1), the wave follows that without a gap. kNoVoice when all
  // voices are taken.
  virtual int Start(int wave, int leadIn, bool loop, const VoiceSettings& settings) = 0;
  virtual void Set(int voice, const VoiceSettings& settings) = 0;
  virtual void SetPaused(int voice, bool paused) = 0;
  virtual bool HasEnded(int voice) = 0;
  virtual void Free(int voice) = 0;

  virtual void SetListener(Vector3 position, Vector3 forward, Vector3 up) = 0;
  virtual void SetAllPaused(bool paused) = 0;

  // What is set between these two is heard together. The time is what has passed since the last Commit.
  virtual void Begin(float seconds) = 0;
  virtual void Commit() = 0;
};

std::unique_ptr<SoundMixer> OpenSilence();
