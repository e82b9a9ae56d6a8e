/*
 * Turns a Wave into the bytes of a RIFF file with 16-bit samples, and back. WriteWave puts a fixed
 * head before the samples, while ReadWave walks from chunk to chunk, skips those it doesn't know
 * and gives nothing for a format it can't take.
 */
#include "engine/sound/wave.h"

#include <cstring>

namespace {

constexpr uint32_t kHeadSize = 44;

// Numbers in the file have their lowest byte first, as on every machine that the game runs on.
template <class T>
void Append(std::string& bytes, T value) {
  // The type of the value decides how many bytes are written, so callers must pass the exact
  // width.
  bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

template <class T>
T At(std::string_view bytes, size_t position) {
  T value{};
  // Past the end the value stays zero, so a format cut short fails the checks in ReadWave.
  if (position + sizeof value <= bytes.size()) std::memcpy(&value, bytes.data() + position, sizeof value);
  return value;
}

}  // namespace

std::string WriteWave(const Wave& wave) {
  const auto size = static_cast<uint32_t>(wave.Samples.size() * sizeof(int16_t));
  const auto channels = static_cast<uint16_t>(wave.Channels);
  const auto rate = static_cast<uint32_t>(wave.Rate);
  std::string bytes;
  bytes.reserve(kHeadSize + size);
  bytes += "RIFF";
  // Counts all that follows this field, so the first 8 bytes are left out.
  Append(bytes, kHeadSize - 8 + size);
  bytes += "WAVEfmt ";
  Append(bytes, uint32_t{16});
  Append(bytes, uint16_t{1});  // plain samples
  Append(bytes, channels);
  Append(bytes, rate);
  Append(bytes, rate * channels * 2);
  // Without the cast the product would be an int and take four bytes.
  Append(bytes, static_cast<uint16_t>(channels * 2));
  Append(bytes, uint16_t{16});
  bytes += "data";
  Append(bytes, size);
  bytes.append(reinterpret_cast<const char*>(wave.Samples.data()), size);
  return bytes;
}

std::optional<Wave> ReadWave(std::string_view bytes) {
  if (bytes.size() < 12 || !bytes.starts_with("RIFF") || bytes.substr(8, 4) != "WAVE") return std::nullopt;
  Wave wave;
  bool known = false;
  for (size_t position = 12; position + 8 <= bytes.size();) {
    const std::string_view name = bytes.substr(position, 4);
    const size_t size = At<uint32_t>(bytes, position + 4);
    position += 8;
    // Compared with what is left, not added to position, so a huge size can't overflow.
    if (size > bytes.size() - position) return std::nullopt;
    if (name == "fmt ") {
      if (At<uint16_t>(bytes, position) != 1 || At<uint16_t>(bytes, position + 14) != 16) return std::nullopt;
      wave.Channels = At<uint16_t>(bytes, position + 2);
      wave.Rate = static_cast<int>(At<uint32_t>(bytes, position + 4));
      known = (wave.Channels == 1 || wave.Channels == 2) && wave.Rate >= 8000 && wave.Rate <= 192000;
    } else if (name == "data") {
      // The format must come first; it also guarantees that Channels isn't zero below.
      if (!known) return std::nullopt;
      // An incomplete last frame is dropped: 10 bytes of stereo give 2 frames.
      wave.Frames = static_cast<int>(size / 2 / static_cast<size_t>(wave.Channels));
      wave.Samples.resize(static_cast<size_t>(wave.Frames * wave.Channels));
      if (!wave.Samples.empty())
        std::memcpy(wave.Samples.data(), bytes.data() + position, wave.Samples.size() * 2);
      return wave;
    }
    // Chunks are padded to an even length: one of 5 bytes takes up 6.
    position += size + (size & 1);
  }
  return std::nullopt;
}
