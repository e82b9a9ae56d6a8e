// Plays everything in its time, and nothing can be heard.
#include <vector>

#include "engine/object/content.h"
#include "engine/sound/mixer.h"
#include "engine/sound/wave_stream.h"

namespace {

// Falls back to reading the whole .wav from the content when the wave stream knows no format for
// the name. A wave that is missing or unreadable gives 0, so a voice that plays it without a loop
// has ended at once.
float ReadSeconds(const std::string& wave) {
  std::optional<WaveFormat> format = WaveStream::FormatOf(wave);
  if (!format) format = ReadWave(Content::Read("sounds/" + wave + ".wav").value_or(""));
  return format ? format->Seconds() : 0;
}

class SilentMixer : public SoundMixer {
 public:
  int AddWave(const std::string& name) override {
    // A wave's number is its index, so entries are never removed from the list.
    mWaves.push_back({name});
    return static_cast<int>(mWaves.size()) - 1;
  }
  bool Load(int wave) override { return Seconds(wave) >= 0; }  // its length is all that is needed of it
  void Unload(int) override {}
  float PitchStep(int) override { return 0; }

  int Start(const VoiceWaves& waves, const VoiceSettings& settings) override {
    // A lead-in below 0 means there is none. A wave of 3 s after a lead-in of 1 s gives 4 s; at
    // pitch 2, Begin(0.5) takes 1 s off, so the voice has ended after four of them. A loop needs
    // no length, as HasEnded ignores it.
    const float length =
        waves.Loop ? 0 : Seconds(waves.Wave) + (waves.LeadIn < 0 ? 0 : Seconds(waves.LeadIn));
    const Voice voice{true, waves.Loop, false, settings.Pitch, length};
    // Freed slots are used again and the list never shrinks, which keeps the numbers of the other
    // voices valid.
    for (size_t i = 0; i < mVoices.size(); ++i)
      if (!mVoices[i].Used) {
        mVoices[i] = voice;
        return static_cast<int>(i);
      }
    mVoices.push_back(voice);
    return static_cast<int>(mVoices.size()) - 1;
  }
  void Set(int voice, const VoiceSettings& settings) override { At(voice).Pitch = settings.Pitch; }
  void SetPaused(int voice, bool paused) override { At(voice).Paused = paused; }
  bool HasEnded(int voice) override { return !At(voice).Loop && At(voice).Left <= 0; }
  void Free(int voice) override { At(voice).Used = false; }

  void SetListener(Vector3, Vector3, Vector3) override {}
  void SetAllPaused(bool paused) override { mPaused = paused; }
  void Begin(float seconds) override {
    if (mPaused) return;
    for (Voice& voice : mVoices)
      if (voice.Used && !voice.Paused) voice.Left -= seconds * voice.Pitch;
  }
  void Commit() override {}

 private:
  struct KnownWave {
    std::string Name;
    float Seconds = -1;  // not looked up yet
  };
  struct Voice {
    bool Used, Loop, Paused;
    float Pitch, Left;
  };

  Voice& At(int voice) { return mVoices[static_cast<size_t>(voice)]; }
  float Seconds(int index) {
    KnownWave& wave = mWaves[static_cast<size_t>(index)];
    if (wave.Seconds < 0) wave.Seconds = ReadSeconds(wave.Name);
    return wave.Seconds;
  }

  std::vector<KnownWave> mWaves;
  std::vector<Voice> mVoices;
  bool mPaused = false;
};

}  // namespace

std::unique_ptr<SoundMixer> OpenSilence() {
  return std::make_unique<SilentMixer>();
}
