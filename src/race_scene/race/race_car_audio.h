// The sounds of one car in a race: engine, transmission, tyres, shifts and nitrous, as its simulation has
// them. A car gets a copy of one of the engine controls below "Audio/SFXAudio/Engines". The static functions
// are what the race's states do to the sound of the whole race.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class CarPhysics;

class RaceCarAudio : public Component {
 public:
  // The control for an engine sound; the default one for an unknown name. With `unique`, another one when a
  // car in the race has this one already.
  static Ref<RaceCarAudio> Find(std::string_view carName, std::string_view engineName, bool unique);
  // Gives a car its voice: the engine that it names, or the one that the audio manager puts in its place.
  static Ref<RaceCarAudio> AddTo(SceneObject* car, const CarPhysics& physics, std::string_view engineName,
                                 bool isHuman);

  void Initialise(bool isHuman,
                  const CarPhysics* physics);  // of a copy below the car, which owns the physics
  void Reset();                                // starts its loops
  void Stop();

  static void StopAllSounds();
  static void PreRaceQuiet();
  static void QuietForLine();
  // The camera has left the cars for the line, and each car's own engine comes up to its place there and passes.
  static void PassLine(Vector3 ear);
  static void FadeUpBeforeRace();
  // Whatever has been faded out stays so after the pause.
  static void QuietForPause() { SetRaceMuted(true); }
  static void UnquietAfterPause() { SetRaceMuted(false); }
  static void FadeDownAfterRace() { FadeDownAllAudio(2); }
  static void FadeUpAllAudio(float seconds);
  static void FadeDownAllAudio(float seconds);

  std::string audioEngine;
  Curve
      RevsFrig;  // from the simulation's RPM, as of a red line at 7000, to the sound's revs: see EngineVoice
  Curve TransmissionCurve;  // from the share of maxSpeed to the pitch of the whine
  Curve GearWobbleCurve;    // from the seconds since a shift to what is added to the engine's pitch
  Curve VolumeCurve;        // from the share of the race that is driven, -1 before it, to the engine's volume
  float maxSpeed = 140;     // mph
  int RevsBoostIdleGear0 = 0, RevsBoostIdleGear1 = 0, RevsBoostIdleGear2 = 0;  // more revs where they are low
  float Turbo = 0;  // how much of one sighs in a shift, up to 1: from the works, or what the car has fitted

 private:
  enum class Squeal { Armed, Squealing, Done };
  struct Running {
    float Revs, Load, Pitch;
  };
  struct Passing {
    float Pitch, Volume;
  };

  static void SetRaceMuted(bool muted);
  static void StopStrip();

  void OnFrame() override;
  void OnDestroy() override;

  float EngineVolume() const;
  float Revs() const;
  float SpeedShare() const;
  void UpdateMute();
  void UpdateGearChange();
  void UpdateEngine();
  Passing Pass() const;
  void UpdateTransmission();
  void UpdateTrain();
  void UpdateTyres();
  void UpdateNitrous();

  const CarPhysics* mPhysics = nullptr;
  std::string mEngineEvent;
  bool mIsHuman = true, mReadyToRace = false, mMuted = false;
  bool mPrevNitrous = false, mTriggeredTrainSound = false, mIsPassing = false, mIsSlowing = false;
  int mPrevGear = 0;
  float mTimeSinceGearChange = 0;
  Running mAtLine{};               // as it is heard to pass
  Squeal mSqueal = Squeal::Armed;  // once in a race

  FIELDS(Component, audioEngine, RevsFrig, TransmissionCurve, GearWobbleCurve, VolumeCurve, maxSpeed,
         RevsBoostIdleGear0, RevsBoostIdleGear1, RevsBoostIdleGear2, Turbo)
};
