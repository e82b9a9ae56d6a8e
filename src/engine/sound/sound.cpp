/*
 * Forwards sound events to one shared engine, which is created silent on first use and can be
 * started anew on speakers or a recorder. Posts pass through Send or SetParameter, which note them
 * for the innermost capture, if there is one, before the engine answers whether it knows the
 * event. At the end of a frame Update advances the engine and, unless the game is paused, swaps
 * the mixer beneath it: for silence when the speakers are lost, for speakers once a look finds
 * some.
 */
#include "engine/sound/sound.h"

#include <algorithm>
#include <optional>

#include "engine/base/clock.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scene_object.h"
#include "engine/object/time.h"
#include "engine/sound/sound_engine.h"
#include "engine/sound/speakers.h"

namespace {

std::unique_ptr<SoundEngine> gEngine;
SoundCapture* gCapture = nullptr;
bool gIsPaused = false;

// Empty when no look is due, as after a start that asked for silence, which therefore stays
// silent.
std::optional<float> gUntilNextLook;  // for speakers, in seconds, while there are none
bool gIsMissed = false;               // the game was heard before: that is worth a race's frame

std::map<std::string, SoundEvent> ReadEvents() {
  constexpr const char* kPath = "sounds/events.json";
  std::map<std::string, SoundEvent> events;
  if (const JsonDictPtr file = Content::ReadObject(kPath))
    ReadAs(file, events, [&](const JsonProblem& problem) {
      LogWarning("{0}:{1}: {2} {3}", kPath, problem.Line, problem.Field, problem.Text);
    });
  return events;
}

SoundEngine& Engine() {
  if (!gEngine) Sound::Start(SoundOutput::Silent);
  return *gEngine;
}

// A look that fails after 0.002 s is followed by the next one 1 s later, one that took 0.5 s by 50
// s.
std::unique_ptr<Speakers> OpenSpeakers() {
  const double began = SecondsSinceStart();
  std::unique_ptr<Speakers> speakers = Speakers::Open();
  const auto took = static_cast<float>(SecondsSinceStart() - began);
  // Looking takes a hundredth of the time at most: a sound server that hangs holds it up for half a minute.
  if (!speakers) gUntilNextLook = std::max(1.0f, 100 * took);
  return speakers;
}

// A sound server may start later than the game, and one that restarts takes the speakers with it. Until it is there,
// everything takes its time in silence.
void LookForSpeakers() {
  if (gEngine->Mixer().IsLost()) {
    LogWarning("The sound server has gone. The game is heard again once it is back.");
    gEngine->MoveTo(OpenSilence());
    gUntilNextLook = 1;
    gIsMissed = true;
  }
  if (!gUntilNextLook || (*gUntilNextLook -= Time::RealDelta()) > 0) return;
  // The wait stays below 0 while the answer is no, so the question comes again with the next
  // update. After speakers were lost, nobody is asked.
  if (!gIsMissed && !Sound::MayLookForSpeakers()) return;
  // Reset before the look, since OpenSpeakers sets a new wait when it fails.
  gUntilNextLook.reset();
  if (std::unique_ptr<Speakers> speakers = OpenSpeakers()) {
    gEngine->MoveTo(std::move(speakers));
    gIsMissed = false;
  }
}

void Update() {
  if (!gIsPaused) LookForSpeakers();  // new ones would play
  gEngine->Update(Time::Delta(), Time::RealDelta());
}

bool Known(bool found, std::string_view event) {
  if (!found) LogWarningOnce("There is no sound event \"{0}\"", event);
  return found;
}

void StartOn(std::unique_ptr<Speakers> (*open)()) {
  // Update is added with the first engine only; added again by a later start, it would advance the
  // engine twice a frame.
  const bool isFirst = gEngine == nullptr;
  gEngine.reset();  // only one at a time can have the speakers
  gUntilNextLook.reset();
  std::unique_ptr<SoundMixer> mixer = open ? open() : nullptr;
  gEngine = std::make_unique<SoundEngine>(mixer ? std::move(mixer) : OpenSilence());
  gEngine->AddEvents(ReadEvents());
  if (isFirst) Frame::Ended.Add(&Update);
}

}  // namespace

void Sound::Start(SoundOutput output) {
  StartOn(output == SoundOutput::Speakers ? &OpenSpeakers : nullptr);
  if (gUntilNextLook)
    LogWarning("There is neither a sound card nor a sound server: the game is heard once there is one.");
}

// Null when the recorder can't be opened: the engine then holds a silent mixer, which the cast
// refuses.
Speakers* RecordGameSound() {
  StartOn(&Speakers::OpenRecorder);
  return dynamic_cast<Speakers*>(&gEngine->Mixer());
}

void Sound::SetPaused(bool paused) {
  gIsPaused = paused;
  Engine().Mixer().SetAllPaused(paused);
}

// Number and text are both passed on, the one not given as 0 or empty. An int 2 arrives as 2.0.
bool Sound::Post(std::string_view event, SoundAction action, const Argument& value, SceneObject* on) {
  float number = 0;
  std::string_view text;
  if (const float* given = std::get_if<float>(&value)) number = *given;
  if (const int* given = std::get_if<int>(&value)) number = static_cast<float>(*given);
  if (const std::string* given = std::get_if<std::string>(&value)) text = *given;
  return Send(event, action, number, text, on);
}

bool Sound::Send(std::string_view event, SoundAction action, float number, std::string_view text,
                 SceneObject* on) {
  if (gCapture) {
    // Only these two write their number; the 0 that comes with Play is left out of the post.
    const bool hasNumber = action == SoundAction::SetVolume || action == SoundAction::SetPitch;
    gCapture->Add(EnumName(action), event, hasNumber ? Format("{0}", number) : std::string(text), on);
  }
  return Known(Engine().Post(event, action, number, text, on), event);
}

bool Sound::SetParameter(std::string_view event, std::string_view parameter, float value, SceneObject* on) {
  if (gCapture) gCapture->Add("SetParameter", event, Format("{0} {1}", parameter, value), on);
  return Known(Engine().SetParameter(event, parameter, value, on), event);
}

bool Sound::Prepare(std::string_view eventOrGroup) {
  return Engine().Prepare(eventOrGroup);
}
void Sound::Release(std::string_view eventOrGroup) {
  Engine().Release(eventOrGroup);
}
SoundBus* Sound::Bus(std::string_view name) {
  return Engine().Bus(name);
}
bool Sound::Exists(std::string_view event) {
  return Engine().Exists(event);
}
int Sound::CountPlaying(std::string_view event, SceneObject* on) {
  return Engine().CountPlaying(event, on);
}
int Sound::CountPlaying() {
  return Engine().CountPlaying();
}

// ---- Capture

SoundCapture::SoundCapture() : mOuter(gCapture) {
  // Captures nest: the newest takes all posts, and the outer one doesn't see them. They must end
  // in the reverse order of their making, as each puts back the one it found.
  gCapture = this;
}
SoundCapture::~SoundCapture() {
  gCapture = mOuter;
}

bool SoundCapture::Contains(std::string_view post) const {
  return IsAmong(post, mPosts);
}

void SoundCapture::Add(std::string_view action, std::string_view event, std::string_view value,
                       SceneObject* on) {
  std::string post = Format("{0} {1}", action, event);
  if (!value.empty()) post += Format(" {0}", value);
  if (on) post += Format(" on {0}", on->Path());
  mPosts.push_back(std::move(post));
}
