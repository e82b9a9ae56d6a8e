/*
 * Plays and stops sounds by two kinds of trigger that share a sound name and an optional source
 * object. AudioTrigger is a small state machine: OnFrame adds up the time, and StartWaiting and
 * Play switch between its two states. AudioRaceTrigger keeps no time, but hangs on one event of
 * the race controller. The base finds the source on creation and stops the sound on disabling.
 */
#include "race_scene/effects/audio_triggers.h"

#include "audio/audio_manager.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "race_scene/race/race_controller.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(AudioTrigger)
COMPONENT(AudioRaceTrigger)

namespace {

// What is around the strip is heard until the race is over, and not under a screen.
bool IsRaceInTheWay() {
  // Where there is no race at all, nothing is held back, whatever screen is open.
  const Ref race = RaceController::IfThere();
  if (!race) return false;
  const Ref screens = VexaScreenManager::IfThere();
  return race->Machine().StateAfter(RaceStateEnum::race) ||
         (screens && screens->CurrentScreen() != ScreenID::Dummy);
}

}  // namespace

// ---- AudioTriggerBase

void AudioTriggerBase::OnCreate() {
  // An empty name is no error: the source stays null, and that is what is passed on with the
  // sound.
  if (SourceObjectName.empty()) return;
  mSourceObject = World::Find(SourceObjectName);
  if (!mSourceObject)
    LogError("Failed to find object \"{0}\" on which to trigger \"{1}\" Tessel event", SourceObjectName,
             std::string(TesselEventName));
}

void AudioTriggerBase::OnDisable() {
  if (!DontTriggerAudio) AudioManager::StopSound(TesselEventName, mSourceObject);
}

// ---- AudioTrigger

void AudioTrigger::OnCreate() {
  AudioTriggerBase::OnCreate();
  if (WakeSourceObject && mSourceObject) mSourceObject->SetActive(false);
}

// The welder's sparks are its source: they wait for its sound.
void AudioTrigger::OnEnable() {
  // For the welder PlayOnEnable is ignored, so its source stays dark until the first wait is over.
  const bool isWelder = TesselEventName == AudioEvent::Garage_Welder;
  if (isWelder && mSourceObject) mSourceObject->SetActive(false);
  PlayOnEnable && !isWelder ? Play() : StartWaiting(false);
}

void AudioTrigger::OnFrame() {
  if (mPaused) return;
  mTimeInState += Time::Delta();
  // With a Length of 0 this holds in the next frame, so the new delay runs almost from the start
  // of the sound. A one-shot stays in PLAYING until it is stopped, played or enabled again.
  if (mState == eState::PLAYING && !OneShot && mTimeInState >= Length)
    StartWaiting(false);
  else if (mState == eState::WAITING && mTimeInState >= mTriggerTime)
    Play();
}

void AudioTrigger::StartWaiting(bool forceStop) {
  // A sound without a length is left to run out, unless Stop forces it.
  if ((Length > 0 || forceStop) && !DontTriggerAudio) AudioManager::StopSound(TesselEventName, mSourceObject);
  mTriggerTime = GameRandom().Range(MinDelay, MaxDelay);
  mTimeInState = 0;
  mState = eState::WAITING;
}

void AudioTrigger::Play() {
  // Returning before the state changes leaves a waiting trigger due, so OnFrame tries again in
  // each frame and the sound comes once the way is clear.
  if (mPaused || IsRaceInTheWay()) return;
  if (WakeSourceObject && mSourceObject) {
    // Switched off first, because an object that is already on wouldn't be enabled anew.
    mSourceObject->SetActive(false);
    mSourceObject->SetActive(true);
  }
  if (!DontTriggerAudio)
    OverrideVolume ? AudioManager::PlaySound(TesselEventName, Volume, mSourceObject)
                   : AudioManager::PlaySound(TesselEventName, mSourceObject);
  mState = eState::PLAYING;
  mTimeInState = 0;
}

void AudioTrigger::Pause() {
  // Only the first of several calls posts the pause. OnFrame returns early meanwhile, so the time
  // in the state stands still.
  if (!std::exchange(mPaused, true) && !DontTriggerAudio)
    AudioManager::PauseSound(TesselEventName, mSourceObject);
}

void AudioTrigger::Unpause() {
  if (std::exchange(mPaused, false) && !DontTriggerAudio)
    AudioManager::UnpauseSound(TesselEventName, mSourceObject);
}

// ---- AudioRaceTrigger

void AudioRaceTrigger::OnFrame() {
  const Ref race = RaceController::IfThere();
  // The controller may not exist yet when this is created, so each frame looks for it until the
  // handler is registered, which happens once.
  if (race && !std::exchange(mRegistered, true))
    race->Events.HandleEvent(RaceEvent, this, &AudioRaceTrigger::Trigger);
}

void AudioRaceTrigger::OnDisable() {
  AudioTriggerBase::OnDisable();
  if (const Ref race = RaceController::IfThere())
    race->Events.StopHandlingEvent(RaceEvent, this, &AudioRaceTrigger::Trigger);
}

void AudioRaceTrigger::Trigger() {
  using Action = void (*)(std::string_view, SceneObject*);
  // Indexed by the value of eTesselAction, so the order has to match the enum: Play, Pause,
  // Unpause, Stop.
  constexpr Action kActions[] = {&AudioManager::PlaySound, &AudioManager::PauseSound,
                                 &AudioManager::UnpauseSound, &AudioManager::StopSound};
  kActions[static_cast<size_t>(TesselEventAction)](TesselEventName, mSourceObject);
}
