// Reads long waves piece by piece from their files, while they are played.
#pragma once

#include <fstream>

#include "engine/sound/wave.h"

class WaveStream {
 public:
  // Of a wave by its name; nothing when it isn't a file of its own in the built content.
  static std::optional<WaveFormat> FormatOf(const std::string& wave);

  // The lead-in, if one is named, and then the wave: the first time from some seconds on, and again and again
  // if it loops.
  WaveStream(const std::string& leadIn, const std::string& wave, float from, bool loop);

  const WaveFormat& Format() const { return mFormat; }
  // The next frames, one sample for each channel; fewer at the end, and then none.
  std::vector<int16_t> Read(size_t frames);

 private:
  void Open(const std::string& wave, float from);

  std::string mWave;  // what comes after the file that is open; empty when nothing does
  float mFrom;
  bool mLoop;
  std::ifstream mFile;
  WaveFormat mFormat;
  size_t mLeft = 0;  // samples of the file that is open
};
