#include "engine/sound/wave_stream.h"

#include <algorithm>

#include "engine/object/content.h"

namespace {

std::string PathOf(const std::string& wave) {
  return Content::Folder() + "/sounds/" + wave + ".wav";
}

std::optional<WaveFormat> ReadHead(std::ifstream& file) {
  std::string head(kWaveHeadSize, '\0');
  file.read(head.data(), kWaveHeadSize);
  return file ? ReadWaveHead(head) : std::nullopt;
}

}  // namespace

std::optional<WaveFormat> WaveStream::FormatOf(const std::string& wave) {
  std::ifstream file(PathOf(wave), std::ios::binary);
  return ReadHead(file);
}

WaveStream::WaveStream(const std::string& leadIn, const std::string& wave, float from, bool loop)
    : mWave(wave), mFrom(from), mLoop(loop) {
  if (!leadIn.empty()) Open(leadIn, 0);
  if (mLeft == 0) Open(std::exchange(mWave, loop ? wave : ""), std::exchange(mFrom, 0.0f));
}

void WaveStream::Open(const std::string& wave, float from) {
  mFile = std::ifstream(PathOf(wave), std::ios::binary);
  const std::optional<WaveFormat> format = ReadHead(mFile);
  mLeft = 0;
  if (!format) return;
  mFormat = *format;
  const int first = std::clamp(static_cast<int>(from * static_cast<float>(format->Rate)), 0, format->Frames);
  const auto channels = static_cast<size_t>(format->Channels);
  mFile.seekg(static_cast<std::streamoff>(static_cast<size_t>(first) * channels * sizeof(int16_t)),
              std::ios::cur);
  mLeft = static_cast<size_t>(format->Frames - first) * channels;
}

std::vector<int16_t> WaveStream::Read(size_t frames) {
  std::vector<int16_t> samples(frames * static_cast<size_t>(mFormat.Channels));
  size_t count = 0;
  while (count < samples.size()) {
    if (mLeft == 0) {
      if (mWave.empty()) break;
      Open(mLoop ? mWave : std::exchange(mWave, ""), std::exchange(mFrom, 0.0f));
      if (mLeft == 0) break;  // the file is gone or empty
    }
    const size_t some = std::min(mLeft, samples.size() - count);
    mFile.read(reinterpret_cast<char*>(samples.data() + count),
               static_cast<std::streamsize>(some * sizeof(int16_t)));
    mLeft = mFile ? mLeft - some : 0;
    count += some;
  }
  samples.resize(count);
  return samples;
}
