// Runs a race, from its set-up to the way out: each fixed step it gives the player's presses to the present
// state, which steps the cars. The race's scene has one.
#pragma once

#include "cars/physics/driver_inputs.h"
#include "core/singleton.h"
#include "race_scene/race/race_events.h"
#include "race_scene/race/race_state_machine.h"

class CarPhysics;
class InputManager;
class RaceEventData;

class RaceController : public LastMade<RaceController> {
 public:
  static bool RaceIsRunning() { return sRaceIsRunning; }  // from the scene's start until it is torn down
  static void SetRaceRunning(bool running) { sRaceIsRunning = running; }
  static void CleanDown();
  static float RaceDistance();  // metres: one of the two of PhysicsConstants, exactly
  static bool IsHalfMile();
  struct Finish {
    float Time, SpeedMPH;
  };
  static Finish FinishOf(const CarPhysics& car);  // at this race's line, once it is past it
  static void ResetTime();                        // ends slow motion

  RaceStateMachine& Machine() { return mMachine; }
  bool HasHumanTimeBeenSet() const;  // the player has crossed the line
  DriverInputs Pressed() const;      // what the player has pressed since the step before
  bool AnyPress() const;             // a click anywhere counts, too

  void PauseOnLowBattery(bool pauses);
  void ResetRace();
  void GiveUp();  // a lost race: it takes one of the mechanic's, and what is staked or was paid for it
  void BackToFrontend();
  void GoToRace(const RaceEventData& event);  // another, or this one anew, without the frontend in between
  const RaceEventData* NextRace() const { return mNextRace; }
  void OnTauntDismiss();  // ends a rival's words before or after the race

  RaceEvents Events;
  Ref<InputManager> Inputs;  // the HUD's; null until that is made
  bool RaceIsRestart = false;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFixedStep() override;
  void OnFrame() override;
  void OnDestroy() override;
  void PollInputs();
  void OnLowBattery();
  bool GivesUpByClosing() const;
  void OnCloseButton(bool& closes);
  void GiveUpAndQuit();
  void OnClosing();

  static inline bool sRaceIsRunning = false;

  RaceStateMachine mMachine;
  bool mReturningToFrontend = false;
  const RaceEventData* mNextRace = nullptr;
  bool mResetInputs = true;   // a step has read them
  uint64_t mPolledFrame = 0;  // they are polled once in a frame, before its steps

  FIELDS(Component)
};
