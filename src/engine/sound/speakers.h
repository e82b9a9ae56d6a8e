// The mixer that is heard, or one whose sound is fetched in pieces.
#pragma once

#include <span>

#include "engine/sound/mixer.h"

class Speakers : public SoundMixer {
 public:
  // Null when there is no sound card.
  static std::unique_ptr<Speakers> Open();
  // Needs no sound card: what would be heard is fetched with Render. For tests and recordings.
  static std::unique_ptr<Speakers> OpenRecorder();

  static constexpr int kRate = 44100;
  // Fills it with the next samples, left and right in turn. Only of a recorder.
  virtual void Render(std::span<int16_t> samples) = 0;
};

// Starts the game's sound anew, on a recorder, which lasts until the next start. Null when there can be none.
Speakers* RecordGameSound();
