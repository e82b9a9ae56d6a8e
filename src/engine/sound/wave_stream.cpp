/*
 * Packs whole waves into Ogg Vorbis in memory, and unpacks such files bit by bit into 16-bit
 * samples. A stream has one file open at a time and remembers the name of what follows it. When
 * the open file runs dry, Read opens the follower, so a lead-in runs into its wave and a loop into
 * its own beginning within a single call. Read sizes its buffer by the format of the file that is
 * open when it is called.
 */
#include "engine/sound/wave_stream.h"

#include <vorbis/vorbisenc.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>

#include "engine/object/content.h"

// ---- Packing

namespace {

constexpr float kQuality = 0.6f;  // of 1: nobody tells it from the original

void Append(std::string& bytes, const ogg_page& page) {
  bytes.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
  bytes.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
}

}  // namespace

std::string PackWave(const Wave& wave) {
  vorbis_info info;
  vorbis_info_init(&info);
  if (vorbis_encode_init_vbr(&info, wave.Channels, wave.Rate, kQuality) != 0)
    throw std::runtime_error("This rate can't be packed");
  vorbis_comment comment;
  vorbis_comment_init(&comment);
  vorbis_dsp_state state;
  vorbis_analysis_init(&state, &info);
  vorbis_block block;
  vorbis_block_init(&state, &block);
  ogg_stream_state stream;
  ogg_stream_init(&stream, 1);

  std::string bytes;
  ogg_page page;
  ogg_packet head, comments, codebooks;
  vorbis_analysis_headerout(&state, &comment, &head, &comments, &codebooks);
  // The three headers must come first. The flush closes their page early, because Vorbis wants the
  // sound itself to begin on a fresh one.
  for (ogg_packet* packet : {&head, &comments, &codebooks}) ogg_stream_packetin(&stream, packet);
  while (ogg_stream_flush(&stream, &page) != 0) Append(bytes, page);

  constexpr int kBlock = 4096;
  // The -1 only lets the loop begin. 10000 frames go in as 4096, 4096, 1808 and then 0, and that
  // last empty pass makes the encoder give out what it still holds.
  for (int from = 0, count = -1; count != 0; from += count) {
    count = std::min(kBlock, wave.Frames - from);
    float** channels = vorbis_analysis_buffer(&state, kBlock);
    // Parts the interleaved samples by channel: with two channels, sample 5 goes to channel 1,
    // frame 2. Dividing by 32768 brings them into the range from -1 to just below 1.
    for (int i = 0; i < count * wave.Channels; ++i)
      channels[i % wave.Channels][i / wave.Channels] =
          static_cast<float>(wave.Samples[static_cast<size_t>(from * wave.Channels + i)]) / 32768;
    vorbis_analysis_wrote(&state, count);  // 0 says that it was the end
    // The encoder gathers samples until it has a block, so one write may yield none or several.
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      ogg_packet packet;
      while (vorbis_bitrate_flushpacket(&state, &packet) != 0) {
        ogg_stream_packetin(&stream, &packet);
        while (ogg_stream_pageout(&stream, &page) != 0) Append(bytes, page);
      }
    }
  }
  while (ogg_stream_flush(&stream, &page) != 0) Append(bytes, page);

  // Torn down in the reverse order of setting up, since the block leans on the state and the state
  // on the info, which has to go last.
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return bytes;
}

// ---- Reading

void WaveStream::Closer::operator()(OggVorbis_File* file) const {
  // Closes the file on disk, too; the struct itself came from OpenFile and is freed apart.
  ov_clear(file);
  delete file;
}

WaveStream::File WaveStream::OpenFile(const std::string& wave) {
  auto file = std::make_unique<OggVorbis_File>();
  const std::string path = Content::Folder() + "/sounds/" + wave + ".ogg";
  // Only a file that did open goes to the Closer. After a failure there is nothing for ov_clear to
  // do, and the plain pointer frees the struct.
  return File(ov_fopen(path.c_str(), file.get()) == 0 ? file.release() : nullptr);
}

WaveFormat WaveStream::FormatOf(OggVorbis_File& file) {
  const vorbis_info& info = *ov_info(&file, -1);
  return {info.channels, static_cast<int>(info.rate), static_cast<int>(ov_pcm_total(&file, -1))};
}

std::optional<WaveFormat> WaveStream::FormatOf(const std::string& wave) {
  const File file = OpenFile(wave);
  return file ? std::optional(FormatOf(*file)) : std::nullopt;
}

WaveStream::WaveStream(const std::string& leadIn, const std::string& wave, float from, bool loop)
    : mWave(wave), mFrom(from), mLoop(loop) {
  if (!leadIn.empty()) Open(leadIn, 0);
  // Also the way out when the lead-in can't be opened. The exchanges leave behind what comes next:
  // the wave itself if it loops, otherwise nothing, and a start at 0, so only the first round
  // begins at the given time.
  if (!mFile) Open(std::exchange(mWave, loop ? wave : ""), std::exchange(mFrom, 0.0f));
}

void WaveStream::Open(const std::string& wave, float from) {
  mFile = OpenFile(wave);
  if (!mFile) return;
  mFormat = FormatOf(*mFile);
  // 1.5 seconds at a rate of 44100 is frame 66150. A time past the end becomes the end, where
  // nothing is left to read.
  const int first = std::clamp(static_cast<int>(from * static_cast<float>(mFormat.Rate)), 0, mFormat.Frames);
  if (first > 0) ov_pcm_seek(mFile.get(), first);
}

std::vector<int16_t> WaveStream::Read(size_t frames) {
  std::vector<int16_t> samples(frames * static_cast<size_t>(mFormat.Channels));
  size_t count = 0;
  bool isNew = false;  // a file that was opened and has nothing to read ends it, even if it should loop
  while (mFile && count < samples.size()) {
    // Often gives fewer bytes than asked for, hence the loop. The last numbers ask for
    // little-endian, 16-bit, signed samples. Both 0, the end, and a negative number, an error,
    // lead on to the next file.
    const long read =
        ov_read(mFile.get(), reinterpret_cast<char*>(samples.data() + count),
                static_cast<int>((samples.size() - count) * sizeof(int16_t)), 0, sizeof(int16_t), 1, nullptr);
    if (read > 0) {
      count += static_cast<size_t>(read) / sizeof(int16_t);
      isNew = false;
    } else if (mWave.empty() || std::exchange(isNew, true)) {
      break;
    } else {
      // A wave that doesn't loop takes its name out of mWave here, so its own end stops the
      // reading. If the file can't be opened, mFile is null and the loop ends.
      Open(mLoop ? mWave : std::exchange(mWave, ""), std::exchange(mFrom, 0.0f));
    }
  }
  samples.resize(count);
  return samples;
}
