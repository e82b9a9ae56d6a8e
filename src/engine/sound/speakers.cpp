/*
 * Plays waves through OpenAL, to the sound card or into a recording. A thread of its own reads
 * short waves whole into buffers, while long ones are streamed piece by piece as they play. Start
 * takes one of a fixed number of voices, each with its own source, and it stays taken until Free.
 * Begin holds back changes and feeds the streams; Commit starts the waiting sources together and
 * lets the changes through, so each Begin needs its Commit. Open and OpenRecorder hand different
 * devices to Make, which owns them from then on.
 */
#include "engine/sound/speakers.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <AL/efx.h>
#include <dlfcn.h>
#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

#include "engine/base/log.h"
#include "engine/object/content.h"
#include "engine/sound/wave_stream.h"

namespace {

constexpr int kVoices = 192;
// Long waves are read while they play, so many pieces ahead: a scene may take its time to load.
constexpr int kPieces = 24, kFirstPieces = 4;
// 24 pieces of a quarter of a second bridge 6 seconds; the first 4 give a stream 1 second to begin
// with.
constexpr float kPieceLength = 0.25f;        // seconds
constexpr float kHeadroom = 0.77f;           // two engines, a crowd and a bell at once stay below full scale
constexpr float kFinestPitch = 1 / 4096.0f;  // the mixer's, of its own rate

template <class Function>
Function Extension(const char* name) {
  return reinterpret_cast<Function>(alGetProcAddress(name));
}

class OpenAlMixer : public Speakers {
 public:
  OpenAlMixer(ALCdevice* device, ALCcontext* context, bool isHeard)
      : mDevice(device), mContext(context), mIsHeard(isHeard) {
    // OpenAL's calls act on the current context, so this comes before them. It counts for the
    // whole process, which lets the loader's thread make buffers too.
    alcMakeContextCurrent(mContext);
    mDefer = Extension<LPALDEFERUPDATESSOFT>("alDeferUpdatesSOFT");
    mProcess = Extension<LPALPROCESSUPDATESSOFT>("alProcessUpdatesSOFT");
    mRender = reinterpret_cast<LPALCRENDERSAMPLESSOFT>(alcGetProcAddress(mDevice, "alcRenderSamplesSOFT"));
    // Full volume up to the reference distance, then falling in proportion: with a Near of 6, a
    // sound 12 metres away has half its volume.
    alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
    alListenerf(AL_GAIN, kHeadroom);
    MakeSurroundings();
    const int resampler = BestResampler();
    alcGetIntegerv(mDevice, ALC_FREQUENCY, 1, &mRate);
    mVoices.resize(kVoices);
    for (Voice& voice : mVoices) {
      alGenSources(1, &voice.Source);
      // The default limit is 1 and would cut off louder settings.
      alSourcef(voice.Source, AL_MAX_GAIN, 16);
      if (resampler >= 0) alSourcei(voice.Source, AL_SOURCE_RESAMPLER_SOFT, resampler);
    }
    mLoader = std::thread([this] { LoadWaves(); });
  }

  ~OpenAlMixer() override {
    if (mIsHeard && !IsLost()) FadeAway();
    {
      // Set under the lock, or the loader could miss it between its check and its sleep, and join
      // would wait for ever.
      const std::lock_guard lock(mWavesLock);
      mEnding = true;
    }
    mWaveWanted.notify_one();
    // After this no new buffer can appear. Sources go before the buffers, as OpenAL doesn't delete
    // a buffer that a source still holds.
    mLoader.join();
    for (Voice& voice : mVoices) {
      alDeleteSources(1, &voice.Source);
      alDeleteBuffers(static_cast<ALsizei>(voice.Pieces.size()), voice.Pieces.data());
    }
    for (const LoadedWave& wave : mWaves)
      if (const ALuint buffer = wave.Buffer) alDeleteBuffers(1, &buffer);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(mContext);
    alcCloseDevice(mDevice);
  }

  int AddWave(const std::string& name) override {
    const std::lock_guard lock(mWavesLock);
    // The number is the place in the deque, which doesn't move its elements when it grows at the
    // end: mWanted and the loader hold pointers to them.
    mWaves.emplace_back(name);
    return static_cast<int>(mWaves.size()) - 1;
  }
  bool Load(int number) override {
    LoadedWave& wave = WaveAt(number);
    // The exchange queues a wave once, however often it is asked for. Callers ask again until the
    // answer is true; a missing file counts as done too, so that nobody waits for ever.
    if (!std::exchange(wave.IsWanted, true)) {
      const std::lock_guard lock(mWavesLock);
      mWanted.push_back(&wave);
      mWaveWanted.notify_one();
    }
    return wave.Done;
  }

  void Unload(int number) override {
    LoadedWave& wave = WaveAt(number);
    if (!wave.Done) return;  // nobody has asked for it, or it is just being read
    // No source may hold the buffer any more, because OpenAL refuses to delete it then. After
    // this, Load queues the wave anew.
    if (const ALuint buffer = wave.Buffer.exchange(0)) alDeleteBuffers(1, &buffer);
    wave.Done = wave.IsWanted = false;
  }
  float PitchStep(int number) override {
    const LoadedWave& wave = WaveAt(number);
    // 0 while the rate isn't known, which for long waves is throughout. A wave at half the
    // device's rate has steps of 2 / 4096, as its own pitch of 1 is only half the device's rate.
    return wave.Rate > 0 ? kFinestPitch * static_cast<float>(mRate) / static_cast<float>(wave.Rate) : 0;
  }

  int Start(const VoiceWaves& waves, const VoiceSettings& settings) override {
    for (size_t i = 0; i < mVoices.size(); ++i) {
      Voice& voice = mVoices[i];
      if (voice.Used) continue;
      voice.Used = true;
      if (WaveAt(waves.Wave).IsLong)
        StartStream(voice, waves);
      else
        GiveBuffers(voice, waves);
      // Everything is passed on, since the source still has the settings of its last use. It
      // begins only in Commit, where the layers of a play start at the same moment.
      Apply(voice, settings, true);
      mStarting.push_back(voice.Source);
      return static_cast<int>(i);
    }
    return kNoVoice;
  }

  void Set(int voice, const VoiceSettings& settings) override { Apply(At(voice), settings, false); }
  void SetPaused(int voice, bool paused) override {
    if (paused)
      alSourcePause(At(voice).Source);
    else if (!HasEnded(voice))  // a short layer that is over stays so
      mStarting.push_back(At(voice).Source);
  }
  // A stream that has run dry is stopped too, but isn't over until it has been read to its end. A
  // source that Free has stopped still says so until Commit plays it, so ask only after that.
  bool HasEnded(int voice) override { return !At(voice).Stream && StateOf(At(voice)) == AL_STOPPED; }
  void Free(int index) override {
    Voice& voice = At(index);
    // The order matters: out of mStarting, or Commit would play a freed voice; then stopped, as
    // OpenAL changes no buffer of a playing source; then buffer 0, which also empties a queue and
    // releases its pieces.
    std::erase(mStarting, voice.Source);
    alSourceStop(voice.Source);
    alSourcei(voice.Source, AL_BUFFER, 0);
    voice.Used = voice.LoopsAfterLeadIn = false;
    voice.Stream.reset();
  }

  // The mixer's z points towards the viewer.
  void SetListener(Vector3 position, Vector3 forward, Vector3 up) override {
    const ALfloat directions[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, directions);
  }
  void SetAllPaused(bool paused) override {
    const char* name = paused ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT";
    if (const auto change = reinterpret_cast<LPALCDEVICEPAUSESOFT>(alcGetProcAddress(mDevice, name)))
      change(mDevice);
  }

  bool IsLost() override {
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(mDevice, ALC_CONNECTED, 1, &isConnected);
    return !isConnected;
  }

  void Begin(float) override {
    if (mDefer) mDefer();
    for (Voice& voice : mVoices) {
      if (voice.LoopsAfterLeadIn) LoopOnceLeadInIsOver(voice);
      if (voice.Stream) ReadOn(voice);
    }
  }
  void Commit() override {
    if (!mStarting.empty()) alSourcePlayv(static_cast<ALsizei>(mStarting.size()), mStarting.data());
    mStarting.clear();
    if (mProcess) mProcess();
  }

  void Render(std::span<int16_t> samples) override {
    mRender(mDevice, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
  }

 private:
  struct LoadedWave {
    explicit LoadedWave(std::string name) : Name(std::move(name)) {}
    std::string Name;
    std::atomic<ALuint> Buffer = 0;  // stays 0, which is heard as nothing, when the file is missing
    std::atomic<int> Rate = 0;
    std::atomic<bool> IsLong = false;
    std::atomic<bool> Done = false;
    bool IsWanted = false;
  };
  struct Voice {
    ALuint Source = 0;
    VoiceSettings Last;
    bool Used = false, LoopsAfterLeadIn = false;
    std::unique_ptr<WaveStream> Stream;       // until it has been read to its end
    std::vector<ALuint> Pieces, SparePieces;  // kept for the next stream; those that aren't to be heard now
  };

  Voice& At(int voice) { return mVoices[static_cast<size_t>(voice)]; }
  LoadedWave& WaveAt(int wave) {
    const std::lock_guard lock(mWavesLock);
    return mWaves[static_cast<size_t>(wave)];
  }

  static ALint StateOf(const Voice& voice) {
    ALint state = 0;
    alGetSourcei(voice.Source, AL_SOURCE_STATE, &state);
    return state;
  }

  void GiveBuffers(Voice& voice, const VoiceWaves& waves) {
    const bool hasLeadIn = waves.LeadIn >= 0;
    voice.LoopsAfterLeadIn = waves.Loop && hasLeadIn;
    const ALuint buffers[] = {hasLeadIn ? WaveAt(waves.LeadIn).Buffer.load() : 0,
                              WaveAt(waves.Wave).Buffer.load()};
    if (hasLeadIn)
      alSourceQueueBuffers(voice.Source, 2, buffers);
    else
      alSourcei(voice.Source, AL_BUFFER, static_cast<ALint>(buffers[1]));
    // OpenAL loops a whole queue, lead-in included, so with a lead-in looping waits until
    // LoopOnceLeadInIsOver has taken it out. It is set in either case, as the source remembers its
    // last use.
    alSourcei(voice.Source, AL_LOOPING, waves.Loop && !hasLeadIn);
  }

  void StartStream(Voice& voice, const VoiceWaves& waves) {
    voice.Stream = std::make_unique<WaveStream>(waves.LeadIn < 0 ? "" : WaveAt(waves.LeadIn).Name,
                                                WaveAt(waves.Wave).Name, waves.From, waves.Loop);
    // The stream itself goes round. A looping source would never report a piece as played, and
    // none would come free.
    alSourcei(voice.Source, AL_LOOPING, AL_FALSE);
    if (voice.Pieces.empty()) {
      voice.Pieces.resize(kPieces);
      alGenBuffers(kPieces, voice.Pieces.data());
    }
    voice.SparePieces = voice.Pieces;
    for (int i = 0; i < kFirstPieces && voice.Stream; ++i) AddPiece(voice);
  }
  // One piece in a frame, so that none takes long.
  void ReadOn(Voice& voice) {
    ALint heard = 0;
    alGetSourcei(voice.Source, AL_BUFFERS_PROCESSED, &heard);
    // Played pieces must leave the queue, or a source started again after running dry would repeat
    // them. One new piece in each update still gains ground: from 4 to 24 takes about 20 updates.
    for (; heard > 0; --heard) alSourceUnqueueBuffers(voice.Source, 1, &voice.SparePieces.emplace_back());
    if (!voice.SparePieces.empty()) AddPiece(voice);
    // The game stood still for longer than the pieces last.
    if (StateOf(voice) == AL_STOPPED) mStarting.push_back(voice.Source);
  }
  static void AddPiece(Voice& voice) {
    const WaveFormat& format = voice.Stream->Format();
    const std::vector<int16_t> samples =
        voice.Stream->Read(static_cast<size_t>(kPieceLength * static_cast<float>(format.Rate)));
    // Having nothing more to read ends the stream, while the queued pieces play on. Callers make
    // sure that there is a spare piece to take.
    if (samples.empty()) return voice.Stream.reset();
    const ALuint piece = voice.SparePieces.back();
    voice.SparePieces.pop_back();
    FillBuffer(piece, format, samples);
    alSourceQueueBuffers(voice.Source, 1, &piece);
  }
  static void FillBuffer(ALuint buffer, const WaveFormat& format, const std::vector<int16_t>& samples) {
    // OpenAL copies the samples, so the vector may go afterwards. By default it gives a place only
    // to mono waves; stereo ones are heard as they are.
    alBufferData(buffer, format.Channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), format.Rate);
  }

  // A wave that breaks off clicks.
  static void FadeAway() {
    constexpr int kSteps = 10;
    constexpr std::chrono::milliseconds kStep(10), kOnItsWay(100);  // to the ear, past all that is waiting
    for (int left = kSteps - 1; left >= 0; --left) {
      alListenerf(AL_GAIN, kHeadroom * static_cast<float>(left) / kSteps);
      std::this_thread::sleep_for(kStep);
    }
    std::this_thread::sleep_for(kOnItsWay);
  }

  // Stands and walls along the strip answer to what is heard from a place.
  void MakeSurroundings() {
    // Without the extension mSurroundings stays 0, and Apply sends no sound there.
    if (!alcIsExtensionPresent(mDevice, "ALC_EXT_EFX")) return;
    ALuint effect = 0;
    Extension<LPALGENEFFECTS>("alGenEffects")(1, &effect);
    Extension<LPALEFFECTI>("alEffecti")(effect, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
    // All of it has to be set before the slot takes its copy. The first echo comes after 0.045
    // seconds, in which sound goes some 15 metres, and the long tail 0.06 seconds behind it.
    const auto set = Extension<LPALEFFECTF>("alEffectf");
    set(effect, AL_REVERB_DIFFUSION, 0.7f);
    set(effect, AL_REVERB_GAIN, 0.42f);
    set(effect, AL_REVERB_GAINHF, 0.5f);
    set(effect, AL_REVERB_DECAY_TIME, 1.5f);
    set(effect, AL_REVERB_DECAY_HFRATIO, 0.6f);
    set(effect, AL_REVERB_REFLECTIONS_GAIN, 0.5f);
    set(effect, AL_REVERB_REFLECTIONS_DELAY, 0.045f);
    set(effect, AL_REVERB_LATE_REVERB_GAIN, 1.0f);
    set(effect, AL_REVERB_LATE_REVERB_DELAY, 0.06f);
    Extension<LPALGENAUXILIARYEFFECTSLOTS>("alGenAuxiliaryEffectSlots")(1, &mSurroundings);
    Extension<LPALAUXILIARYEFFECTSLOTI>("alAuxiliaryEffectSloti")(mSurroundings, AL_EFFECTSLOT_EFFECT,
                                                                  static_cast<ALint>(effect));
    Extension<LPALDELETEEFFECTS>("alDeleteEffects")(1, &effect);  // the slot has its own copy
  }

  static int BestResampler() {
    if (!alIsExtensionPresent("AL_SOFT_source_resampler")) return -1;
    const auto nameOf = Extension<LPALGETSTRINGISOFT>("alGetStringiSOFT");
    const int count = alGetInteger(AL_NUM_RESAMPLERS_SOFT);
    // The outer loop goes by preference, so the better one wins wherever it stands in the
    // library's list. With -1 the library's default stays.
    for (const std::string_view wanted : {"11th order Sinc", "Cubic"})
      for (int i = 0; i < count; ++i)
        if (std::string_view(nameOf(AL_RESAMPLER_NAME_SOFT, i)).starts_with(wanted)) return i;
    return -1;
  }

  // Every call takes a lock of the library, so that only what is new is passed on.
  void Apply(Voice& voice, const VoiceSettings& settings, bool all) const {
    if (all || settings.Volume != voice.Last.Volume) alSourcef(voice.Source, AL_GAIN, settings.Volume);
    if (all || settings.Pitch != voice.Last.Pitch) alSourcef(voice.Source, AL_PITCH, settings.Pitch);
    if (all || settings.Near != voice.Last.Near) {
      // A Near above 0 puts the sound at a place in the world, with echoes. Otherwise its position
      // counts from the listener, so it moves along with them.
      const bool echoes = settings.Near > 0 && mSurroundings != 0;
      alSource3i(voice.Source, AL_AUXILIARY_SEND_FILTER, echoes ? static_cast<ALint>(mSurroundings) : 0, 0,
                 0);
      alSourcei(voice.Source, AL_SOURCE_RELATIVE, settings.Near <= 0);
      alSourcef(voice.Source, AL_REFERENCE_DISTANCE, settings.Near <= 0 ? 1 : settings.Near);
      alSourcef(voice.Source, AL_SOURCE_RADIUS,
                settings.Near * 0.4f);  // near things aren't heard from one point
    }
    if (all || settings.Position != voice.Last.Position)
      alSource3f(voice.Source, AL_POSITION, settings.Position.x, settings.Position.y, -settings.Position.z);
    voice.Last = settings;
  }

  static void LoopOnceLeadInIsOver(Voice& voice) {
    ALint over = 0;
    alGetSourcei(voice.Source, AL_BUFFERS_PROCESSED, &over);
    if (over == 0) return;
    ALuint leadIn = 0;
    // Only the wave itself is left in the queue now, so looping repeats it without the lead-in.
    alSourceUnqueueBuffers(voice.Source, 1, &leadIn);
    alSourcei(voice.Source, AL_LOOPING, AL_TRUE);
    voice.LoopsAfterLeadIn = false;
  }

  // Runs on a thread of its own, so that no frame waits for a file.
  void LoadWaves() {
    for (;;) {
      LoadedWave* wave;
      {
        std::unique_lock lock(mWavesLock);
        mWaveWanted.wait(lock, [&] { return mEnding || !mWanted.empty(); });
        // What is still wanted is left unread, so that closing waits for one file at most.
        if (mEnding) return;
        wave = mWanted.front();
        mWanted.pop_front();
      }
      if (WaveStream::FormatOf(wave->Name)) {
        wave->IsLong = wave->Done = true;
        continue;
      }
      const std::optional<std::string> bytes = Content::Read("sounds/" + wave->Name + ".wav");
      if (const std::optional<Wave> read = bytes ? ReadWave(*bytes) : std::nullopt) {
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        FillBuffer(buffer, *read, read->Samples);
        wave->Rate = read->Rate;
        wave->Buffer = buffer;
      } else {
        LogWarning("The sound sounds/{0}.wav {1}", wave->Name, bytes ? "can't be read" : "is missing");
      }
      // Set after a failure as well, or plays with this wave would wait in SoundEngine::Begin for
      // ever.
      wave->Done = true;
    }
  }

  ALCdevice* mDevice;
  ALCcontext* mContext;
  bool mIsHeard;  // and not recorded
  ALCint mRate = kRate;
  LPALDEFERUPDATESSOFT mDefer = nullptr;
  LPALPROCESSUPDATESSOFT mProcess = nullptr;
  LPALCRENDERSAMPLESSOFT mRender = nullptr;
  ALuint mSurroundings = 0;  // goes with the context
  std::vector<Voice> mVoices;
  std::vector<ALuint> mStarting;

  std::deque<LoadedWave> mWaves;
  std::deque<LoadedWave*> mWanted;
  // Guards mWaves, mWanted and mEnding. What the loader writes into a LoadedWave is atomic
  // instead, and IsWanted is touched only by Load and Unload.
  std::mutex mWavesLock;
  std::condition_variable mWaveWanted;
  bool mEnding = false;
  std::thread mLoader;
};

// Takes over the device: it is closed when no context can be made, and a null one gives null, so
// callers needn't check what opening gave them.
std::unique_ptr<Speakers> Make(ALCdevice* device, const ALCint* attributes, bool isHeard) {
  if (!device) return nullptr;
  ALCcontext* context = alcCreateContext(device, attributes);
  if (!context) {
    alcCloseDevice(device);
    return nullptr;
  }
  return std::make_unique<OpenAlMixer>(device, context, isHeard);
}

// ALSA's library reads its settings once, and they lead to the sound server only if that was running by then.
void RenewAlsaSettings() {
  void* const library = dlopen("libasound.so.2", RTLD_LAZY | RTLD_NOLOAD);  // null while nobody uses it
  if (!library) return;
  if (void* const forget = dlsym(library, "snd_config_update_free_global"))
    reinterpret_cast<int (*)()>(forget)();
  dlclose(library);
}

// Without a sound card, the libraries below print a page about it, where one line says all.
ALCdevice* OpenDeviceQuietly() {
  // The redirection holds for the whole process: what other threads write to stderr meanwhile is
  // lost as well.
  const int errors = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
  dup2(nowhere, STDERR_FILENO);
  ALCdevice* device = alcOpenDevice(nullptr);
  dup2(errors, STDERR_FILENO);
  close(errors);
  close(nowhere);
  return device;
}

}  // namespace

std::unique_ptr<Speakers> Speakers::Open() {
  RenewAlsaSettings();
  const ALCint attributes[] = {ALC_FREQUENCY, kRate, 0};
  return Make(OpenDeviceQuietly(), attributes, true);
}

std::unique_ptr<Speakers> Speakers::OpenRecorder() {
  // Such a device has no clock of its own and goes on only as Render asks for samples. The format
  // below has to match what Render fills: 16 bits, two channels.
  const auto open =
      reinterpret_cast<LPALCLOOPBACKOPENDEVICESOFT>(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
  const ALCint attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                               ALC_STEREO_SOFT,
                               ALC_FORMAT_TYPE_SOFT,
                               ALC_SHORT_SOFT,
                               ALC_FREQUENCY,
                               kRate,
                               0};
  return open ? Make(open(nullptr), attributes, false) : nullptr;
}
