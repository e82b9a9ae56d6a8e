// The root of the race's HUD. In every frame it hands the state of the player's car to the gauges and lights.
// It never changes the race.
#pragma once

#include "core/singleton.h"

class AnalogueNumber;
class CarPhysics;
class GearLightsDisplay;
class HUDHitState;
class InputManager;
class NitrousButtonDisplay;
class NitrousDisplay;
class RaceBottomMessaging;
class RaceCentreMessaging;
class RaceHUDAnimator;
class RaceHUDBanner;
class RaceProgress;
class RaceTime;
class RaceTopMessaging;
class RecordButtonDisplay;
class Sprite;
class Tacho;
class WheelspinDisplay;

class RaceHUDController : public FirstMade<RaceHUDController> {
 public:
  void Reset(CarPhysics* humanPhysics, float raceDistance);  // binds it to a car and a strip
  void Restart();                                            // the same race once more
  void HookupGearEvents();
  void SetPrimaryPhysics(CarPhysics* physics) { mHumanCar = physics; }
  void SetOpponentPhysics(CarPhysics* physics);
  void SetRaceTime(float seconds);
  void OverrideNitrousState(bool hidden) { mNitrousOverride = hidden; }  // keeps its button out of sight
  void HideBottomObjects();

  Ref<InputManager> GetInputManager() const { return hudInputManager; }
  Vector3 GetCentralGearChangeDevicePosition() const;  // where a bubble points to the gear lights

  Ref<RaceProgress> hudRaceProgress;
  Ref<RaceTime> hudRaceTime;
  Ref<Tacho> hudTacho;
  Ref<AnalogueNumber> hudSpeedo, hudGearDisplay;
  Ref<WheelspinDisplay> hudWheelspinDisplay;
  Ref<NitrousDisplay> hudNitrousDisplay;
  Ref<NitrousButtonDisplay> hudNitrousButtonDisplay;
  Ref<RecordButtonDisplay> hudRecordButtonDisplay;  // may be left out
  Ref<GearLightsDisplay> hudGearLightsDisplay2;
  Ref<RaceTopMessaging> hudRaceGearMessage;
  Ref<RaceBottomMessaging> hudRaceGearMessageLower;
  Ref<RaceCentreMessaging> hudRaceCentreMessage;
  Ref<RaceHUDBanner> Banner;
  Ref<InputManager> hudInputManager;
  Ref<RaceHUDAnimator> HUDAnimator;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void ListenToButtons();
  void ResetMessageAreas();
  void FeedGauges();
  void FeedNitrous();
  void FollowGear();
  void SlideReflection();
  void ShowWhetherHeCanPause();

  Ref<HUDHitState> PauseButton;
  // The rev counter's glass, and how what it mirrors slides along with the car.
  Ref<Sprite> hudTachoOverlay;
  float TachoOverlayEnvScrollSpeed = 0.02f;  // for each metre
  Vector2 TachoOverlayEnvScale{1, 1}, TachoOverlayEnvOffset{0, 0};

  CarPhysics *mHumanCar = nullptr, *mOpponentCar = nullptr;
  bool mNitrousOverride = false;
  int mLastGear = -1;

  FIELDS(Component, hudRaceProgress, hudRaceTime, hudTacho, hudTachoOverlay, hudSpeedo, hudGearDisplay,
         hudWheelspinDisplay, hudNitrousDisplay, hudNitrousButtonDisplay, hudRecordButtonDisplay,
         hudGearLightsDisplay2, hudRaceGearMessage, hudRaceGearMessageLower, hudRaceCentreMessage, Banner,
         hudInputManager, HUDAnimator, PauseButton, TachoOverlayEnvScrollSpeed, TachoOverlayEnvScale,
         TachoOverlayEnvOffset)
};
