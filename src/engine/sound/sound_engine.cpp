/*
 * Keeps named sound events and turns posts about them into voices of a mixer. AddEvents compiles
 * the descriptions into numbers and pointers, so that nothing is looked up by name while it plays.
 * Start only records a play, in mPlaying and in its event's Plays; Update then takes it through
 * loading, fading, halting and ending, between the mixer's Begin and Commit. Volume and pitch are
 * worked out afresh in each update, first for the whole play, then for each layer. Plays point at
 * events and events at buses, so neither may move or go while in use.
 */
#include "engine/sound/sound_engine.h"

#include <algorithm>
#include <set>

#include "engine/object/scene_object.h"
#include "engine/sound/audio_listener.h"

namespace {

// Points must be sorted by x. Beyond both ends the nearest value holds, and no points give 1,
// which changes nothing as a factor. With [0, 0] and [0.3, 1], an x of 0.15 gives 0 + 1 * 0.15 /
// 0.3 = 0.5.
float ValueAt(const std::vector<Vector2>& points, float x) {
  if (points.empty()) return 1;
  if (x <= points.front().x) return points.front().y;
  for (size_t i = 1; i < points.size(); ++i)
    if (x < points[i].x) {
      const Vector2 from = points[i - 1], to = points[i];
      return from.y + (to.y - from.y) * (x - from.x) / (to.x - from.x);
    }
  return points.back().y;
}

// A slash at the end means a group: "CarEffects/" takes in "CarEffects/Tyres", while "CarEffects"
// is only an event of exactly that name.
bool IsIn(std::string_view event, std::string_view eventOrGroup) {
  return event == eventOrGroup || (eventOrGroup.ends_with('/') && event.starts_with(eventOrGroup));
}

}  // namespace

// ---- Events and buses

void SoundEngine::AddEvents(std::map<std::string, SoundEvent> events) {
  for (auto& [name, data] : events) {
    Event& event = mEvents[name];
    event.Bus = MakeBus(data.Bus);
    for (const auto& [parameter, start] : data.Parameters) {
      event.Parameters.push_back(parameter);
      event.ParameterStarts.push_back(start);
    }
    // Comes after the event's own parameters are in, or Compile would add them a second time,
    // beginning at 0.
    event.Follows = Compile(event, data.Follow);
    const auto addLayer = [&](const SoundLayer& layer, bool own) {
      if (layer.Waves.empty()) return;
      // The event's own volume and pitch go into the draw in Start, and its follows into
      // SettingsOf. Its own layer stays neutral, or they would count twice.
      Layer made{{}, own ? 1 : layer.Volume, own ? 1 : layer.Pitch, {}};
      for (const std::string& wave : layer.Waves) made.Waves.push_back(WaveNumber(wave));
      if (!own) made.Follows = Compile(event, layer.Follow);
      event.Layers.push_back(std::move(made));
    };
    addLayer(data, true);
    for (const SoundLayer& layer : data.Layers) addLayer(layer, false);
    if (!data.LeadIn.empty()) event.LeadIn = WaveNumber(data.LeadIn);
    for (const auto& [value, wave] : data.LeadIns) event.LeadIns[value] = WaveNumber(wave);
    event.Data = std::move(data);
  }
}

int SoundEngine::WaveNumber(const std::string& name) {
  // The 0 only fills the place until the mixer gives the number. Each name is added once, so the
  // numbers have no gaps, which MoveTo needs.
  const auto [place, isNew] = mWaves.emplace(name, 0);
  if (isNew) place->second = mMixer->AddWave(name);
  return place->second;
}

std::vector<SoundEngine::Follow> SoundEngine::Compile(Event& event, const std::vector<SoundFollow>& follows) {
  std::vector<Follow> compiled;
  for (const SoundFollow& follow : follows) {
    const auto known = std::find(event.Parameters.begin(), event.Parameters.end(), follow.Parameter);
    // For an unknown parameter this is the old size, just where push_back then puts it: after two
    // known ones it is 2. Taken before the push, which may invalidate the iterator.
    const auto index = static_cast<size_t>(known - event.Parameters.begin());
    if (known == event.Parameters.end()) {
      event.Parameters.push_back(follow.Parameter);
      event.ParameterStarts.push_back(0);
    }
    compiled.push_back({index, follow.Volume, follow.Pitch, follow.Tuned});
  }
  return compiled;
}

SoundBus* SoundEngine::Bus(std::string_view name) {
  for (SoundBus& bus : mBuses)
    if (bus.Name() == name) return &bus;
  return nullptr;
}

// "Audio_SFXAudio_CarEffects" first asks for "Audio_SFXAudio", and that for "Audio", so parents
// stand before their children. The list never moves its elements, which keeps the pointers to them
// good.
SoundBus* SoundEngine::MakeBus(const std::string& name) {
  if (SoundBus* known = Bus(name)) return known;
  const size_t end = name.rfind('_');
  const SoundBus* parent = end == std::string::npos ? nullptr : MakeBus(name.substr(0, end));
  return &mBuses.emplace_back(name, parent);
}

SoundEngine::Event* SoundEngine::Find(std::string_view name) {
  const auto found = mEvents.find(name);
  return found == mEvents.end() ? nullptr : &found->second;
}

std::vector<int> SoundEngine::WavesOf(const Event& event) {
  std::vector<int> waves;
  for (const Layer& layer : event.Layers) waves.insert(waves.end(), layer.Waves.begin(), layer.Waves.end());
  if (event.LeadIn >= 0) waves.push_back(event.LeadIn);
  for (const auto& [value, wave] : event.LeadIns) waves.push_back(wave);
  return waves;
}

bool SoundEngine::Prepare(std::string_view eventOrGroup) {
  // With &= instead of && every wave is asked for, even after one that isn't there yet. It stays
  // true when no event matches.
  bool isLoaded = true;
  for (const auto& [name, event] : mEvents)
    if (IsIn(name, eventOrGroup))
      for (const int wave : WavesOf(event)) isLoaded &= mMixer->Load(wave);
  return isLoaded;
}

void SoundEngine::Release(std::string_view eventOrGroup) {
  std::set<int> heard;
  for (const std::unique_ptr<Play>& play : mPlaying)
    for (const int wave : WavesOf(*play->Sounds)) heard.insert(wave);
  for (const auto& [name, event] : mEvents)
    if (IsIn(name, eventOrGroup))
      for (const int wave : WavesOf(event))
        if (!heard.contains(wave)) mMixer->Unload(wave);
}

void SoundEngine::MoveTo(std::unique_ptr<SoundMixer> mixer) {
  // Layers keep wave numbers, not names. Adding the names in the order of their old numbers makes
  // the new mixer hand out the same ones.
  std::vector<std::string> waves(mWaves.size());
  for (const auto& [name, number] : mWaves) waves[static_cast<size_t>(number)] = name;
  for (const std::string& wave : waves) mixer->AddWave(wave);  // each mixer counts from 0
  mMixer = std::move(mixer);
  // The next Advance begins the loops again, without a lead-in, and drops what is stopping before
  // it has begun. The voice numbers meant the old mixer's voices, so Free must not pass them to
  // the new one.
  for (const std::unique_ptr<Play>& play : mPlaying) {
    play->Begun = false;
    play->LeadIn = -1;
    play->PausedFor = 0;
    play->Stopping |= !play->Of->Data.Loop;
    for (Voice& voice : play->Voices) voice.Number = SoundMixer::kNoVoice;
  }
}

// ---- Posts

// What played on an object that is gone doesn't count as being everywhere.
bool SoundEngine::Play::IsAt(SceneObject* on) const {
  return On.Get() == on && OnObject == (on != nullptr);
}

SoundEngine::Play* SoundEngine::Latest(const Event& event, SceneObject* on) const {
  for (size_t i = event.Plays.size(); i-- > 0;) {
    Play* play = event.Plays[i];
    if (!play->Stopping && play->IsAt(on)) return play;
  }
  return nullptr;
}

// Tells whether the event is known, not whether anything came of the post.
bool SoundEngine::Post(std::string_view name, SoundAction action, float number, std::string_view text,
                       SceneObject* on) {
  Event* event = Find(name);
  if (!event) return false;
  switch (action) {
    case SoundAction::Play:
      Start(*event, on);
      return true;
    case SoundAction::SetSwitch:
      event->Switch = text;
      return true;
    // Comes to an end because Latest passes over what Stop has marked.
    case SoundAction::Stop:
      while (Play* play = Latest(*event, on)) Stop(*play);
      return true;
    case SoundAction::Pause:
    case SoundAction::Unpause:
      for (Play* play : event->Plays)
        if (play->IsAt(on)) play->Paused = action == SoundAction::Pause;
      return true;
    case SoundAction::SetVolume:
      if (Play* play = Latest(*event, on)) play->Volume = number;
      return true;
    case SoundAction::SetPitch:
      if (Play* play = Latest(*event, on)) play->Pitch = number;
      return true;
  }
  return false;
}

bool SoundEngine::SetParameter(std::string_view name, std::string_view parameter, float value,
                               SceneObject* on) {
  Event* event = Find(name);
  if (!event) return false;
  Play* play = Latest(*event, on);
  if (!play) return true;
  // A play that borrows has the parameters of the event it borrows from, not those of its own.
  const std::vector<std::string>& names = play->Sounds->Parameters;
  for (size_t i = 0; i < names.size(); ++i)
    if (names[i] == parameter) play->Parameters[i] = value;
  return true;
}

void SoundEngine::Start(Event& event, SceneObject* on) {
  const SoundEvent& data = event.Data;
  Event* sounds = data.Borrows ? Find(event.Switch) : &event;
  if (!sounds || sounds->Layers.empty()) return;
  // Makes room for one more, the oldest going first. With Voices at 4 and four playing, one is
  // stopped, three are left and the loop breaks. Stopped ones fade out beside the new play without
  // being counted.
  int others = 0;
  for (const Play* play : event.Plays) others += !play->Stopping && play->IsAt(on);
  for (Play* play : event.Plays) {
    if (others < (data.Loop ? 1 : data.Voices)) break;
    if (play->Stopping || !play->IsAt(on)) continue;
    Stop(*play);
    --others;
  }

  // Plays are used again, so each field has to be set below, or it keeps what an earlier play
  // left. They are held by pointer because Plays points at them while mPlaying changes its order.
  if (mSpare.empty()) mSpare.push_back(std::make_unique<Play>());
  Play& play = *mPlaying.emplace_back(std::move(mSpare.back()));
  mSpare.pop_back();
  play.Of = &event;
  play.Sounds = sounds;
  play.On = on;
  play.OnObject = on != nullptr;
  play.Volume = play.Pitch = 1;
  play.DrawnVolume = data.Volume * mRandom.Range(1 - data.VolumeSpread, 1 + data.VolumeSpread);
  play.DrawnPitch = data.Pitch * mRandom.Range(1 - data.PitchSpread, 1 + data.PitchSpread);
  play.Level = data.FadeIn > 0 ? 0 : 1;
  play.LevelTo = 1;
  play.Begun = play.Stopping = play.Paused = false;
  play.PausedFor = 0;
  play.LeadIn = event.LeadIn;
  if (const Event* chosenBy = data.Switch.empty() ? nullptr : Find(data.Switch))
    if (const auto chosen = event.LeadIns.find(chosenBy->Switch); chosen != event.LeadIns.end())
      play.LeadIn = chosen->second;
  play.From = ChooseStart(event);
  play.Parameters.assign(sounds->ParameterStarts.begin(), sounds->ParameterStarts.end());
  play.Voices.clear();
  for (const Layer& layer : sounds->Layers)
    play.Voices.push_back({ChooseWave(*sounds, layer), SoundMixer::kNoVoice});
  event.Plays.push_back(&play);
}

// The layer must be the one inside event.Layers, not a copy: its address tells whether it is the
// first. Only the first remembers its last wave; the others are drawn freely.
int SoundEngine::ChooseWave(Event& event, const Layer& layer) {
  const int count = static_cast<int>(layer.Waves.size());
  if (count == 1 || &layer != event.Layers.data())
    return layer.Waves[static_cast<size_t>(mRandom.Range(0, count))];
  // One fewer is drawn from, and the last wave is stepped over, so the rest have equal chances. Of
  // three waves with 1 heard last, a draw of 0 stays 0 and 1 becomes 2.
  int index = mRandom.Range(0, event.LastWave < 0 ? count : count - 1);
  if (event.LastWave >= 0 && index >= event.LastWave) ++index;
  event.LastWave = index;
  return layer.Waves[static_cast<size_t>(index)];
}

float SoundEngine::ChooseStart(Event& event) {
  const std::vector<float>& starts = event.Data.Starts;
  return starts.empty() ? 0 : starts[event.NextStart++ % starts.size()];
}

void SoundEngine::Stop(Play& play) {
  play.Stopping = true;
  play.LevelTo = 0;
}

// ---- Once in a frame

void SoundEngine::Update(float gameSeconds, float realSeconds) {
  mMixer->Begin(realSeconds);
  for (SoundBus& bus : mBuses) bus.Advance(gameSeconds);
  UpdateListener();
  for (size_t i = 0; i < mPlaying.size();) {
    if (Advance(*mPlaying[i], realSeconds)) {
      ++i;
      continue;
    }
    Free(*mPlaying[i]);
    mSpare.push_back(std::move(mPlaying[i]));
    // The last play fills the gap, so i stays where it is to look at that one next. Age is kept in
    // each event's Plays, not here.
    mPlaying[i] = std::move(mPlaying.back());
    mPlaying.pop_back();
  }
  mMixer->Commit();
}

void SoundEngine::UpdateListener() {
  const AudioListener* listener = AudioListener::Current();
  mHasListener = listener != nullptr;
  if (!listener) return;
  const SceneObject* ear = listener->Owner();
  mMixer->SetListener(ear->Position(), ear->Forward(), ear->Up());
}

bool SoundEngine::Advance(Play& play, float seconds) {
  if (play.OnObject && !play.On.Get() && !play.Stopping) Stop(play);
  // Before it has begun there is nothing to fade: stopping drops it at once, and a pause keeps it
  // from beginning.
  if (!play.Begun) return !play.Stopping && (play.Paused || Begin(play));

  // A Level that reaches 0 is first passed to the mixer, and the voices go one update later. A
  // paused play is silent already and needn't fade.
  if (play.Stopping && (play.Level <= 0 || play.PausedFor > 0)) return false;
  if (play.Level != play.LevelTo) {
    const float length = play.Stopping ? play.Of->Data.FadeOut : play.Of->Data.FadeIn;
    // With a FadeOut of 0.03 and updates of 0.01 seconds, Level goes from 1 by thirds to 0. A
    // fade-in stopped at 0.5 takes half as long to go. Without a length it jumps.
    play.Level = length > 0 ? MoveTowards(play.Level, play.LevelTo, seconds / length) : play.LevelTo;
  }

  const bool wasHalted = play.PausedFor > 1;
  play.PausedFor = play.Paused && !play.Stopping ? std::min(play.PausedFor + 1, 2) : 0;
  const bool isHalted = play.PausedFor > 1;

  const VoiceSettings whole = SettingsOf(play);
  bool heard = false;
  for (size_t i = 0; i < play.Voices.size(); ++i) {
    const int voice = play.Voices[i].Number;
    if (voice == SoundMixer::kNoVoice) continue;
    if (isHalted != wasHalted) mMixer->SetPaused(voice, isHalted);
    heard = heard || isHalted || !mMixer->HasEnded(voice);
    mMixer->Set(voice, LayerSettings(play, i, whole));
  }
  return heard;
}

// The waves of an event start together, so they wait for the last one to be loaded.
bool SoundEngine::Begin(Play& play) {
  bool isLoaded = play.LeadIn < 0 || mMixer->Load(play.LeadIn);
  for (const Voice& voice : play.Voices) isLoaded &= mMixer->Load(voice.Wave);
  if (!isLoaded) return true;
  play.Begun = true;
  const VoiceSettings whole = SettingsOf(play);
  bool any = false;
  for (size_t i = 0; i < play.Voices.size(); ++i) {
    Voice& voice = play.Voices[i];
    voice.Number = mMixer->Start({voice.Wave, play.LeadIn, play.Of->Data.Loop, play.From},
                                 LayerSettings(play, i, whole));
    any = any || voice.Number != SoundMixer::kNoVoice;
  }
  return any;
}

void SoundEngine::Free(Play& play) {
  for (const Voice& voice : play.Voices)
    if (voice.Number != SoundMixer::kNoVoice) mMixer->Free(voice.Number);
  std::erase(play.Of->Plays, &play);
}

VoiceSettings SoundEngine::SettingsOf(const Play& play) const {
  const Event& event = *play.Of;
  VoiceSettings settings;
  settings.Volume = play.DrawnVolume * play.Volume * play.Level * event.Bus->HeardVolume();
  settings.Pitch = play.DrawnPitch * play.Pitch * event.Bus->HeardPitch();
  if (play.PausedFor > 0) settings.Volume = 0;
  Apply(play.Sounds->Follows, play, settings);
  // Rounded before the layers multiply it by their own pitches; rounding each layer by itself
  // would break their proportion.
  if (play.Sounds->Data.InStep) settings.Pitch = InStep(settings.Pitch, play.Voices.front().Wave);
  if (const SceneObject* on = play.On; on && event.Data.Near > 0 && mHasListener) {
    settings.Near = event.Data.Near;
    settings.Position = on->Position();
  }
  return settings;
}

// The layers' whole numbers times a whole number of the mixer's steps. A hair more, so that it is the same
// one whether the mixer rounds or cuts.
float SoundEngine::InStep(float pitch, int wave) const {
  // With steps of 1 / 4096, a pitch of 0.5001 is 2048.4 steps and becomes 2048.01. A layer at
  // pitch 3 then has 6144.03, which rounds or cuts to 6144, exactly three times 2048.
  const float step = mMixer->PitchStep(wave);
  return step > 0 ? (std::max(std::round(pitch / step), 1.0f) + 0.01f) * step : pitch;
}

VoiceSettings SoundEngine::LayerSettings(const Play& play, size_t index, VoiceSettings settings) {
  const Layer& layer = play.Sounds->Layers[index];
  settings.Volume *= layer.Volume;
  settings.Pitch *= layer.Pitch;
  Apply(layer.Follows, play, settings);
  // The mixer takes neither negative volumes nor a pitch of 0.
  settings.Volume = std::max(settings.Volume, 0.0f);
  settings.Pitch = Clamp(settings.Pitch, 0.01f, 16.0f);
  return settings;
}

void SoundEngine::Apply(const std::vector<Follow>& follows, const Play& play, VoiceSettings& settings) {
  for (const Follow& follow : follows) {
    const float value = play.Parameters[follow.Parameter];
    settings.Volume *= ValueAt(follow.Volume, value);
    settings.Pitch *= follow.Tuned > 0 ? value / follow.Tuned : ValueAt(follow.Pitch, value);
  }
}

// Null counts the plays on all objects and on none, whereas Latest takes null to mean only those
// on none.
int SoundEngine::CountPlaying(std::string_view name, SceneObject* on) const {
  const auto event = mEvents.find(name);
  if (event == mEvents.end()) return 0;
  return static_cast<int>(
      std::count_if(event->second.Plays.begin(), event->second.Plays.end(),
                    [&](const Play* play) { return !play->Stopping && (!on || play->On.Get() == on); }));
}
