// Sounds that a scene or a template plays without any code.
#pragma once

#include "engine/object/component.h"
#include "race_scene/race/race_events.h"

class AudioTriggerBase : public Component {
 public:
  SoundName TesselEventName;
  std::string SourceObjectName;   // from where it is heard; empty for everywhere
  bool DontTriggerAudio = false;  // it keeps its timing, and posts nothing

 protected:
  void OnCreate() override;
  void OnDisable() override;

  Ref<SceneObject> mSourceObject;

  FIELDS(Component, TesselEventName, SourceObjectName, DontTriggerAudio)
};

// Waits for a random time, plays, and waits again.
class AudioTrigger : public AudioTriggerBase {
 public:
  enum class eState { WAITING, PLAYING };

  void Play();
  void Stop() { StartWaiting(true); }
  void Pause();
  void Unpause();
  eState State() const { return mState; }
  bool Paused() const { return mPaused; }

  bool WakeSourceObject = false;  // it is off at first, and switched on afresh for each play
  bool OneShot = false, PlayOnEnable = false;
  float MinDelay = 0, MaxDelay = 0, Length = 0;  // seconds; a play of no length is never stopped
  bool OverrideVolume = false;
  float Volume = 1;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void StartWaiting(bool forceStop);

  eState mState = eState::WAITING;
  bool mPaused = false;
  float mTimeInState = 0, mTriggerTime = 0;

  FIELDS(AudioTriggerBase, WakeSourceObject, OneShot, PlayOnEnable, MinDelay, MaxDelay, Length,
         OverrideVolume, Volume)
  METHODS(AudioTriggerBase, Play, Stop, Pause, Unpause)
};

// Does something to a sound when something happens in the race.
class AudioRaceTrigger : public AudioTriggerBase {
 public:
  CLASS_ENUM(eTesselAction, Play, Pause, Unpause, Stop)

  void Trigger();

  eTesselAction TesselEventAction = eTesselAction::Play;
  RaceEvents::eEvent RaceEvent = RaceEvents::eEvent::RaceStart;

 private:
  void OnFrame() override;
  void OnDisable() override;

  bool mRegistered = false;

  FIELDS(AudioTriggerBase, TesselEventAction, RaceEvent)
};
