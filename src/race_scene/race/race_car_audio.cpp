#include "race_scene/race/race_car_audio.h"

#include <algorithm>

#include "audio/audio_manager.h"
#include "cars/physics/car_physics.h"
#include "cars/slow_start.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "engine/draw/camera.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "engine/sound/sound_bus.h"
#include "race/race_event_info.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/race/swoosh_audio.h"

COMPONENT(RaceCarAudio)

namespace {

constexpr std::string_view kControlSuffix = "_control";
constexpr const char* kAmbience = "Audio_SFXAudio_Ambience";
constexpr const char* kEngines = "Audio_SFXAudio_Engines";
constexpr const char* kRaceBuses[] = {kAmbience, "Audio_SFXAudio_Atmosphere", "Audio_SFXAudio_CarEffects",
                                      kEngines, "Audio_SFXAudio_Finish"};
constexpr float kStraightFade = 0.5f;
constexpr float kLineFade = 0.3f;  // seconds
constexpr float kMostSag =
    0.012f;  // of the pitch, as the body leans back: less than the ear takes for other revs
constexpr float kShortestShift = 0.18f;  // seconds: a quicker one would not be heard
constexpr float kSoundSpeed = 343;       // m/s
constexpr float kSwellFrom = 70;         // metres before the line
constexpr float kMostRevs = 6999;
constexpr float kSquealFrom = 0.1f;           // wheelspin
constexpr float kTrainPosition = 170;         // metres
constexpr float kTrainSoundBeginning = 2.3f;  // seconds before the car is there

// The cars of the race, in the order in which they were initialised.
std::vector<RaceCarAudio*> gInstances;
Vector3 gEarAtLine{0};  // from where they are heard to pass

std::string KeyOf(const SceneObject& control) {
  return control.Name().substr(0, control.Name().size() - kControlSuffix.size());
}

std::vector<RaceCarAudio*> EngineControls() {
  std::vector<RaceCarAudio*> controls;
  for (SceneObject* child : AudioManager::Instance()->Owner()->Child("SFXAudio/Engines")->Children()) {
    if (!child->Name().ends_with(kControlSuffix)) continue;
    controls.push_back(child->Get<RaceCarAudio>());
    if (!controls.back())
      throw std::runtime_error(Format("\"{0}\" object doesn't have a RaceCarAudio component", child->Name()));
  }
  return controls;
}

// One that no row names sounds like the others with its own engine.
void AddControl(std::string_view engine) {
  const Ref control =
      BuildTemplate("Sounds/Engine", AudioManager::Instance()->Owner()->Child("SFXAudio/Engines"));
  control->SetName(std::string(engine) + std::string(kControlSuffix));
  control->Get<RaceCarAudio>()->audioEngine = engine;
}

bool IsUnused(const RaceCarAudio* control) {
  return !FindBy(gInstances, &RaceCarAudio::audioEngine, KeyOf(*control->Owner()));
}

}  // namespace

// ---- Choosing an engine

Ref<RaceCarAudio> RaceCarAudio::Find(std::string_view carName, std::string_view engineName, bool unique) {
  const std::vector<RaceCarAudio*> controls = EngineControls();
  const auto named = std::ranges::find_if(
      controls, [&](RaceCarAudio* control) { return KeyOf(*control->Owner()) == engineName; });
  if (named == controls.end()) {
    if (Sound::Exists(AudioEvent::Engine(engineName))) {
      AddControl(engineName);
      return Find(carName, engineName, unique);
    }
    const SceneObject& fallback = *AudioManager::Instance()->DefaultEngine;
    if (engineName != KeyOf(fallback)) return Find(carName, KeyOf(fallback), unique);
    throw std::runtime_error(
        Format("Can't find default \"{0}\" engine audio control object", fallback.Name()));
  }
  if (!unique || IsUnused(*named)) return *named;
  if (const auto other = std::ranges::find_if(controls, IsUnused); other != controls.end()) return *other;
  throw std::runtime_error(Format("All {0} engines are in use so can't pick a unique one", controls.size()));
}

Ref<RaceCarAudio> RaceCarAudio::AddTo(SceneObject* car, const CarPhysics& physics,
                                      std::string_view engineName, bool isHuman) {
  const Ref manager = AudioManager::Instance();
  const eAudioEngineOverride forced = isHuman ? manager->HumanEngineOverride : manager->AIEngineOverride;
  const std::string forcedName = EnumName(forced);
  const Ref control = forced == eAudioEngineOverride::No_override
                          ? Find(car->Name(), engineName, true)
                          : Find(car->Name(), forcedName.substr(1, forcedName.size() - 2), false);
  SceneObject* copy = control->Owner()->Copy(car);
  copy->SetName(isHuman ? "Human Engine" : "AI Engine");
  copy->SetLocalPosition(0, 0, 0);
  const Ref audio = copy->Get<RaceCarAudio>();
  audio->Initialise(isHuman, &physics);
  return audio;
}

// ---- A car's life

void RaceCarAudio::Initialise(bool isHuman, const CarPhysics* physics) {
  mIsHuman = isHuman;
  mPhysics = physics;
  if (!physics) Owner()->SetActive(false);
  if (isHuman) SwooshAudio::Initialise();
  mEngineEvent = AudioEvent::Engine(audioEngine);
  if (gInstances.empty())
    Sound::Release("Engines/");  // those of the last race, each of which takes megabytes
  gInstances.push_back(this);

  // Nothing is loaded once the lights are green.
  Sound::Prepare(mEngineEvent);
  for (const char* group :
       {"CarEffects/", "HUD/", "Atmosphere/", "Ambience/Cheer", "Swoosh/", AudioEvent::Misc_GamePause,
        AudioEvent::Multiplayer_RaceWin, AudioEvent::Multiplayer_RaceLose, AudioEvent::Music_MainMusic})
    Sound::Prepare(group);
  if (RaceEventInfo::Instance().IsOnlineEvent()) Sound::Prepare(AudioEvent::Ambience_Train);
}

// With the last car the strip falls silent, and leaves its buses as the garage needs them.
void RaceCarAudio::OnDestroy() {
  if (std::erase(gInstances, this) == 0 || !gInstances.empty()) return;
  StopStrip();
  UnquietAfterPause();
  FadeUpAllAudio(3);
}

void RaceCarAudio::Reset() {
  AudioManager::PlaySound(mEngineEvent, EngineVolume(), Owner());
  if (mIsHuman) {
    AudioManager::PlaySound(AudioEvent::CarEffects_Transmission, 0.0f, Owner());
    SwooshAudio::Initialise();
  }
  AudioManager::PlaySound(AudioEvent::CarEffects_Tyres, 0.0f, Owner());
  AudioManager::StopSound(AudioEvent::CarEffects_Nitrous, Owner());
  AudioManager::StopSound(AudioEvent::CarEffects_EndRaceEngineZoom, Owner());
  mSqueal = Squeal::Armed;
  mMuted = mPrevNitrous = mIsPassing = mIsSlowing = false;
  mPrevGear = 0;  // going back to neutral for a restart is no shift
  mReadyToRace = true;
}

void RaceCarAudio::Stop() {
  mReadyToRace = false;
  AudioManager::StopSound(mEngineEvent, Owner());
  if (mIsHuman) AudioManager::StopSound(AudioEvent::CarEffects_Transmission, Owner());
  for (const char* event : {AudioEvent::CarEffects_Tyres, AudioEvent::CarEffects_GearChange,
                            AudioEvent::CarEffects_Nitrous, AudioEvent::CarEffects_EndRaceEngineZoom})
    AudioManager::StopSound(event, Owner());
}

// ---- In every frame

void RaceCarAudio::OnFrame() {
  if (!mReadyToRace) return;
  UpdateMute();
  if (mMuted) return;
  UpdateGearChange();
  UpdateEngine();
  if (mIsHuman) {
    UpdateTransmission();
    UpdateTrain();
    UpdateTyres();
  }
  UpdateNitrous();
}

float RaceCarAudio::EngineVolume() const {
  const Ref manager = AudioManager::Instance();
  return mIsHuman ? manager->HumanEngineVolume : manager->AIEngineVolume;
}

float RaceCarAudio::SpeedShare() const {
  return mPhysics->SpeedMPH() / maxSpeed;
}

void RaceCarAudio::UpdateMute() {
  const Ref manager = AudioManager::Instance();
  const bool mute = mIsHuman ? manager->HumanEngineMute : manager->AIEngineMute;
  if (std::exchange(mMuted, mute) != mute)
    AudioManager::SetVolume(mEngineEvent, mute ? 0 : EngineVolume(), Owner());
}

void RaceCarAudio::UpdateGearChange() {
  mTimeSinceGearChange += Time::Delta();
  if (mPhysics->GearBox.CurrentGear == mPrevGear) return;
  if (mIsHuman) {
    AudioManager::PlaySound(AudioEvent::CarEffects_GearChange, Owner());
    // At the launch the throttle stays open.
    AudioManager::SetParameter(AudioEvent::CarEffects_GearChange, "Turbo", mPrevGear > 0 ? Turbo : 0,
                               Owner());
  }
  mIsSlowing = !mIsHuman && mPhysics->GearBox.CurrentGear < mPrevGear;
  mPrevGear = mPhysics->GearBox.CurrentGear;
  mTimeSinceGearChange = 0;
}

// One sound serves cars whose red lines lie far apart, so each car's own range is stretched over the sound's.
// The top gears are held a little lower early in the run, so that there is something left for the line.
float RaceCarAudio::Revs() const {
  const int gear = mPhysics->GearBox.CurrentGear;
  const int boosts[] = {RevsBoostIdleGear0, RevsBoostIdleGear1, RevsBoostIdleGear2};
  const float rpm = std::min(mPhysics->Engine.CurrentRPM, SlowStart::MostRevs(*mPhysics));
  float revs = RevsFrig.At(rpm / mPhysics->Engine.RedLineRPM * kMostRevs);
  if (gear <= 2) revs += Lerp(static_cast<float>(boosts[gear]), 0.0f, revs / 10000);
  const float run = mPhysics->DistanceTravelled / PhysicsConstants::QUARTER_MILE_DISTANCE;
  return Clamp(revs, 0.0f, gear >= 4 ? Lerp(6000.0f, kMostRevs, run) : kMostRevs);
}

// The pitch sags as the body leans back, and no further than that: by it the driver hears when to shift.
void RaceCarAudio::UpdateEngine() {
  const float sag = kMostSag * std::tanh(mPhysics->LongitudinalRollAmount * 0.15f / kMostSag);
  const Running now{Revs(), std::min(mPhysics->GearBox.Clutch, mTimeSinceGearChange / kShortestShift),
                    1 + sag + GearWobbleCurve.At(mTimeSinceGearChange)};
  const auto set = [&](std::string_view event, const Running& running, float bent) {
    AudioManager::SetParameter(event, "rpm", running.Revs, Owner());
    AudioManager::SetParameter(event, "load", running.Load, Owner());
    AudioManager::SetPitch(event, running.Pitch * bent, Owner());
  };
  set(mEngineEvent, now, 1);
  const float driven = mPhysics->DistanceTravelled / RaceController::RaceDistance();
  AudioManager::SetVolume(mEngineEvent, EngineVolume() * VolumeCurve.At(mPrevGear == 0 ? -1 : driven),
                          Owner());
  if (!mIsPassing) return;
  // Once it is through, an opponent's gearbox falls to first within moments, with revs that no engine has.
  if (!mIsSlowing) mAtLine = now;
  // Slow motion takes it down less than all else, and lets it stand out: small speakers play nothing that is deeper.
  const SoundBus& all = AudioManager::SFX();
  const Passing passing = Pass();
  set(AudioEvent::CarEffects_EndRaceEngineZoom, mAtLine, passing.Pitch / std::pow(all.Pitch(), 0.65f));
  const float clearer = std::pow(std::max(all.Volume(), 0.5f), -1.3f);
  AudioManager::SetVolume(AudioEvent::CarEffects_EndRaceEngineZoom, EngineVolume() * passing.Volume * clearer,
                          Owner());
}

// It swells as it comes. Until it is there its tone stays with the revs, for the driver may have to shift again,
// and then it falls as far as it does for somebody at the line.
RaceCarAudio::Passing RaceCarAudio::Pass() const {
  const Vector3 way = gEarAtLine - Owner()->Position();
  const float distance = std::max(glm::length(way), 1.0f), speed = mPhysics->SpeedMS;
  const float coming = speed * glm::dot(Owner()->Forward(), way) / distance;
  return {(kSoundSpeed - speed) / (kSoundSpeed - coming), Lerp(1.15f, 0.9f, distance / kSwellFrom)};
}

void RaceCarAudio::UpdateTransmission() {
  const Camera* camera = Camera::Main();
  const float distance = camera ? glm::distance(camera->Owner()->Position(), Owner()->Position()) : 0;
  const float nearness = Clamp01(1 - 0.25f * (distance - 5));
  const float volume =
      mPhysics->GearBox.Clutch * SpeedShare() * AudioManager::Instance()->MaxTransmissionVolume;
  AudioManager::SetVolume(AudioEvent::CarEffects_Transmission, volume * nearness, Owner());
  AudioManager::SetParameter(AudioEvent::CarEffects_Transmission, "Pitch", TransmissionCurve.At(SpeedShare()),
                             Owner());
}

// Where the car will be at its average acceleration so far.
void RaceCarAudio::UpdateTrain() {
  if (mTriggeredTrainSound || !RaceEventInfo::Instance().IsOnlineEvent()) return;
  const float speed = mPhysics->SpeedMS, time = mPhysics->SpeedMileStoneTimer.CurrentTime();
  if (time <= 0) return;
  const float ahead = (speed / time * kTrainSoundBeginning + speed + speed) * 0.5f * kTrainSoundBeginning;
  mTriggeredTrainSound = ahead + mPhysics->DistanceTravelled >= kTrainPosition;
  if (mTriggeredTrainSound) AudioManager::PlaySound(AudioEvent::Ambience_Train);
}

void RaceCarAudio::UpdateTyres() {
  if (mSqueal == Squeal::Done) return;
  const char* tyres = AudioEvent::CarEffects_Tyres;
  const float wheelSpin = SlowStart::WheelSpin(*mPhysics);
  AudioManager::SetParameter(tyres, "WheelSpin", wheelSpin, Owner());
  AudioManager::SetParameter(tyres, "Speed", SpeedShare(), Owner());
  if (mSqueal == Squeal::Squealing && wheelSpin < kSquealFrom) {
    AudioManager::SetParameter(tyres, "WheelSpin", 0, Owner());
    AudioManager::SetVolume(tyres, 0, Owner());
    mSqueal = Squeal::Done;
  } else if (mSqueal == Squeal::Armed && wheelSpin > kSquealFrom) {
    AudioManager::SetVolume(tyres, 1, Owner());
    mSqueal = Squeal::Squealing;
  }
}

void RaceCarAudio::UpdateNitrous() {
  if (std::exchange(mPrevNitrous, mPhysics->IsUsingNitrous) == mPhysics->IsUsingNitrous) return;
  const Ref race = RaceController::IfThere();
  const bool isRacing = race && race->Machine().StateIs(RaceStateEnum::race);
  if (mPrevNitrous && isRacing)
    AudioManager::PlaySound(AudioEvent::CarEffects_Nitrous, Owner());
  else
    AudioManager::StopSound(AudioEvent::CarEffects_Nitrous, Owner());
}

// ---- The whole race

void RaceCarAudio::StopAllSounds() {
  for (RaceCarAudio* car : gInstances) car->Stop();
}

// What no car plays, and would outlast the race.
void RaceCarAudio::StopStrip() {
  for (const char* event : {AudioEvent::Ambience_Casino, AudioEvent::Ambience_Fair, AudioEvent::Airfield_Wind,
                            AudioEvent::Ambience_Train, AudioEvent::Atmosphere_TensionLoop,
                            AudioEvent::Atmosphere_TensionRelease, AudioEvent::CarEffects_EndRaceEngineZoom})
    AudioManager::StopSound(event);
}

void RaceCarAudio::FadeUpBeforeRace() {
  StopStrip();
  FadeDownAllAudio(0);
  FadeUpAllAudio(1);
}

void RaceCarAudio::SetRaceMuted(bool muted) {
  for (const char* name : kRaceBuses)
    if (SoundBus* bus = AudioManager::GetComponentByName(name)) bus->SetMuted(muted);
}

void RaceCarAudio::PreRaceQuiet() {
  for (RaceCarAudio* car : gInstances)
    AudioManager::SetVolume(AudioEvent::CarEffects_Transmission, 0, car->Owner());
}

void RaceCarAudio::QuietForLine() {
  for (const char* bus : {kAmbience, kEngines}) AudioManager::FadeOutComponent(bus, kLineFade, kStraightFade);
}

void RaceCarAudio::PassLine(Vector3 ear) {
  QuietForLine();
  gEarAtLine = ear;
  for (RaceCarAudio* car : gInstances) {
    const char* event = AudioEvent::CarEffects_EndRaceEngineZoom;
    AudioManager::PostEvent(event, SoundAction::SetSwitch, car->mEngineEvent);
    AudioManager::PlaySound(event, car->mMuted ? 0 : car->EngineVolume(), car->Owner());
    car->mIsPassing = true;
  }
}

void RaceCarAudio::FadeUpAllAudio(float seconds) {
  for (const char* bus : kRaceBuses) AudioManager::FadeInComponent(bus, seconds, kStraightFade);
}

void RaceCarAudio::FadeDownAllAudio(float seconds) {
  for (const char* bus : kRaceBuses) AudioManager::FadeOutComponent(bus, seconds, kStraightFade);
}
