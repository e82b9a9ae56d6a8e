// Recorded sound: 16-bit samples, one channel after the other in each frame, as WAV files hold them.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct WaveFormat {
  int Channels = 1, Rate = 44100;
  int Frames = 0;  // samples of each channel

  float Seconds() const { return static_cast<float>(Frames) / static_cast<float>(Rate); }
};

struct Wave : WaveFormat {
  std::vector<int16_t> Samples;
};

std::string WriteWave(const Wave& wave);  // the bytes of a file
// Nothing when it isn't a 16-bit WAV file, or ends too early.
std::optional<Wave> ReadWave(std::string_view bytes);
