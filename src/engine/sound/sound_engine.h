// Everything behind the Sound class: the events, the buses, and what is being played. Posts only change
// numbers here; once in a frame, Update passes on to the mixer what has become of them.
#pragma once

#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/base/random.h"
#include "engine/object/object.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_bus.h"
#include "engine/sound/sound_event.h"

class SoundEngine {
 public:
  explicit SoundEngine(std::unique_ptr<SoundMixer> mixer) : mMixer(std::move(mixer)) {}
  void AddEvents(std::map<std::string, SoundEvent> events);

  bool Prepare(std::string_view eventOrGroup);
  void Release(std::string_view eventOrGroup);
  bool Post(std::string_view event, SoundAction action, float number, std::string_view text, SceneObject* on);
  bool SetParameter(std::string_view event, std::string_view parameter, float value, SceneObject* on);
  void Update(float gameSeconds, float realSeconds);

  SoundBus* Bus(std::string_view name);
  SoundMixer& Mixer() { return *mMixer; }
  void MoveTo(std::unique_ptr<SoundMixer> mixer);  // where loops begin anew, and short sounds are over
  bool Exists(std::string_view event) const { return mEvents.contains(event); }
  int CountPlaying(std::string_view event, SceneObject* on) const;
  int CountPlaying() const { return static_cast<int>(mPlaying.size()); }

 private:
  struct Follow {
    size_t Parameter;
    std::vector<Vector2> Volume, Pitch;
    float Tuned;
  };
  struct Layer {
    std::vector<int> Waves;
    float Volume, Pitch;
    std::vector<Follow> Follows;
  };
  struct Play;
  struct Event {
    SoundEvent Data;
    SoundBus* Bus;
    std::vector<std::string> Parameters;
    std::vector<float> ParameterStarts;
    std::vector<Follow> Follows;  // of the whole event
    std::vector<Layer> Layers;
    int LastWave = -1;  // of the first layer
    int LeadIn = -1;
    std::map<std::string, int> LeadIns;
    std::string Switch;    // what was chosen last with this event
    size_t NextStart = 0;  // of its starts
    std::vector<Play*> Plays;
  };
  struct Voice {
    int Wave, Number;
  };
  struct Play {
    bool IsAt(SceneObject* on) const;

    Event* Of;
    const Event* Sounds;  // whose waves are heard: another one's when it borrows them
    Ref<SceneObject> On;
    bool OnObject;
    float Volume, Pitch;  // as posted
    float DrawnVolume, DrawnPitch;
    float Level, LevelTo;  // fades in at its start and out at its end
    bool Begun, Stopping, Paused;
    int PausedFor;  // updates: silent in the first, halted from the second on, so that it doesn't click
    int LeadIn;
    float From;
    std::vector<float> Parameters;
    std::vector<Voice> Voices;  // one for each layer
  };
  struct Hash : std::hash<std::string_view> {
    using is_transparent = void;
  };

  Event* Find(std::string_view name);
  static std::vector<int> WavesOf(const Event& event);
  SoundBus* MakeBus(const std::string& name);
  std::vector<Follow> Compile(Event& event, const std::vector<SoundFollow>& follows);
  int WaveNumber(const std::string& name);

  void Start(Event& event, SceneObject* on);
  void Stop(Play& play);
  Play* Latest(const Event& event, SceneObject* on) const;
  int ChooseWave(Event& event, const Layer& layer);
  float ChooseStart(Event& event);
  // False when it is over.
  bool Advance(Play& play, float seconds);
  bool Begin(Play& play);
  void Free(Play& play);
  VoiceSettings SettingsOf(const Play& play) const;
  float InStep(float pitch, int wave) const;
  static VoiceSettings LayerSettings(const Play& play, size_t index, VoiceSettings settings);
  static void Apply(const std::vector<Follow>& follows, const Play& play, VoiceSettings& settings);
  void UpdateListener();

  std::unique_ptr<SoundMixer> mMixer;
  std::unordered_map<std::string, Event, Hash, std::equal_to<>> mEvents;
  std::unordered_map<std::string, int> mWaves;
  std::list<SoundBus> mBuses;  // parents first
  std::vector<std::unique_ptr<Play>> mPlaying, mSpare;
  Random mRandom{1};  // its own: what is heard must not change what happens
  bool mHasListener = false;
};
