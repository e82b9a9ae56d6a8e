// Long waves, such as music: packed to a tenth of their size, and read piece by piece while they are played.
#pragma once

#include <memory>

#include "engine/sound/wave.h"

struct OggVorbis_File;

std::string PackWave(const Wave& wave);  // the bytes of a file that ends in .ogg

class WaveStream {
 public:
  // Of a wave by its name; nothing when it isn't a packed one.
  static std::optional<WaveFormat> FormatOf(const std::string& wave);

  // The lead-in, if one is named, and then the wave: the first time from some seconds on, and again and again
  // if it loops. Both are packed.
  WaveStream(const std::string& leadIn, const std::string& wave, float from, bool loop);

  const WaveFormat& Format() const { return mFormat; }
  // The next frames, one sample for each channel; fewer at the end, and then none.
  std::vector<int16_t> Read(size_t frames);

 private:
  struct Closer {
    void operator()(OggVorbis_File* file) const;
  };
  using File = std::unique_ptr<OggVorbis_File, Closer>;

  static File OpenFile(const std::string& wave);
  static WaveFormat FormatOf(OggVorbis_File& file);
  void Open(const std::string& wave, float from);

  std::string mWave;  // what comes after the file that is open; empty when nothing does
  float mFrom;
  bool mLoop;
  File mFile;  // null when it is gone
  WaveFormat mFormat;
};
