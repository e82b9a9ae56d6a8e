/*
 * Ties the player's car to the gauges, buttons and messages of the HUD. Reset binds the car,
 * clears the displays and chooses which message area coaches; SetOpponentPhysics and
 * HookupGearEvents have to follow it, as the first would be undone by it and the second needs its
 * results. From then on OnFrame copies speed, gear, revs, distance and nitrous from the physics
 * into the displays, and does nothing while there is no car.
 */
#include "race_scene/hud/race_hud_controller.h"

#include "cars/physics/car_physics.h"
#include "cars/slow_start.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "handover/race.h"
#include "race/game_data_database.h"
#include "race_scene/hud/controls/hud_hit_state.h"
#include "race_scene/hud/controls/nitrous_button_display.h"
#include "race_scene/hud/controls/record_button_display.h"
#include "race_scene/hud/gauges/analogue_number.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/gauges/hud_lamps.h"
#include "race_scene/hud/gauges/race_progress.h"
#include "race_scene/hud/gauges/tacho.h"
#include "race_scene/hud/gauges/text_gauges.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/messages/race_top_messaging.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_banner.h"

COMPONENT(RaceHUDController)

void RaceHUDController::OnCreate() {
  // Only the controller that IfThere returns connects its buttons.
  if (IfThere() == this) ListenToButtons();
}

void RaceHUDController::ListenToButtons() {
  if (!hudRecordButtonDisplay) return;
  hudInputManager->RecordingAskedFor.Add(hudRecordButtonDisplay, &RecordButtonDisplay::NotifyWaiting);
  hudInputManager->RecordingBegan.Add(hudRecordButtonDisplay, &RecordButtonDisplay::NotifyRecording);
}

// ---- Before a start

void RaceHUDController::Reset(CarPhysics* humanPhysics, float raceDistance) {
  mHumanCar = humanPhysics;
  // Dropped so that FeedGauges no longer reads the opponent of the last race.
  mOpponentCar = nullptr;
  mNitrousOverride = false;
  // Differs from a real gear, so the first FollowGear sees a change and sets the paddle.
  mLastGear = -1;
  // A null car is accepted: the displays are still cleared, but the red line and the distance keep
  // their old values.
  if (humanPhysics) {
    hudTacho->maximumRevs = humanPhysics->Engine.RedLineRPM;
    hudRaceProgress->raceDistance = raceDistance;
  }
  HUDAnimator->Reset();
  hudTacho->Reset();
  hudSpeedo->Value = hudGearDisplay->Value = 0;
  hudGearLightsDisplay2->Reset(true);
  hudNitrousDisplay->Reset();
  hudNitrousButtonDisplay->Reset();
  hudWheelspinDisplay->Reset();
  hudRaceProgress->Reset();
  hudRaceTime->Reset();
  hudRaceCentreMessage->Reset();
  ResetMessageAreas();
}

// Keeps both cars and leaves the rev counter, speed and gear alone, because FeedGauges writes them
// anew in each frame.
void RaceHUDController::Restart() {
  HUDAnimator->Reset();
  hudRaceCentreMessage->Reset();  // a countdown, or the word of the last one, may be under way
  ResetMessageAreas();
  SetRaceTime(0);
  if (hudRecordButtonDisplay) hudRecordButtonDisplay->Reset();
}

void RaceHUDController::ResetMessageAreas() {
  // The two areas get opposite values, so one of them coaches. The choice reaches their
  // subscriptions only at the next HookupGearEvents.
  const bool coachesAtTheTop =
      GameDataDatabase::Instance().GameData().CarGearLightData.CirclularDeviceIsActive;
  hudRaceGearMessage->Reset(coachesAtTheTop);
  hudRaceGearMessageLower->Reset(!coachesAtTheTop);
}

void RaceHUDController::HookupGearEvents() {
  if (!mHumanCar) return;
  hudRaceGearMessage->HookupGearEvents(mHumanCar->GearChangeLogic);
  hudRaceGearMessageLower->HookupGearEvents(mHumanCar->GearChangeLogic);
}

// ---- What the race tells it

void RaceHUDController::SetOpponentPhysics(CarPhysics* physics) {
  mOpponentCar = physics;
  hudRaceProgress->DisplayOpponentProgess(true);
}

void RaceHUDController::SetRaceTime(float seconds) {
  hudRaceTime->currentTime = seconds;
}

void RaceHUDController::HideBottomObjects() {
  HUDAnimator->HideBottomGroups();
}

Vector3 RaceHUDController::GetCentralGearChangeDevicePosition() const {
  // Measured from the last of the lights, so there must be at least one.
  return hudGearLightsDisplay2->lights.back()->Owner()->Position() + Vector3(0, 0.03f, -0.3f);
}

// ---- Every frame

void RaceHUDController::OnFrame() {
  if (!mHumanCar) return;
  FeedGauges();
  FeedNitrous();
  // Not a single notice: it is repeated in each frame in which the button is visible and the
  // centre message is not waiting.
  if (hudRecordButtonDisplay && !hudRecordButtonDisplay->IsHidden() && !hudRaceCentreMessage->IsWaiting())
    hudRecordButtonDisplay->NotifyRaceStart();
  FollowGear();
  SlideReflection();
  ShowWhetherHeCanPause();
}

// Not while a lesson or a hint holds the race.
void RaceHUDController::ShowWhetherHeCanPause() {
  PauseButton->SetEnabled(!Handover::Pause.isGamePaused && !Handover::Pause.disablePause);
}

void RaceHUDController::FeedGauges() {
  const CarPhysics& car = *mHumanCar;
  // Cuts the fraction off, so 59.9 reads 59.
  hudSpeedo->Value = TruncateToInt(car.SpeedMPH());
  hudGearDisplay->Value = car.GearBox.CurrentGear;
  hudWheelspinDisplay->isWheelSpinning = SlowStart::WheelSpin(car) > 0;
  // The lower value wins: with 6000 from the engine and a limit of 4500 the needle stands at 4500.
  hudTacho->currentRevs = std::min(car.Engine.GaugeVisibleRPM, SlowStart::MostRevs(car));
  hudGearLightsDisplay2->state = car.GearChangeState();
  hudRaceProgress->humanCarDistance = car.DistanceTravelled;
  // Without an opponent the last distance written stays in place.
  if (mOpponentCar) hudRaceProgress->opponentCarDistance = mOpponentCar->DistanceTravelled;
}

void RaceHUDController::FeedNitrous() {
  const Engine& engine = mHumanCar->Engine;
  // The share that is left, such as 0.5 for 1.5 out of 3. A car that starts without nitrous gets 0
  // instead of a division by zero.
  const float left =
      engine.NitrousTimeLeftAtStart > 0 ? engine.NitrousTimeLeft / engine.NitrousTimeLeftAtStart : 0;
  const bool isAvailable = mHumanCar->NitrousAvailable || engine.SuperNitrousAvailable;
  hudNitrousDisplay->currentNitrous = hudNitrousButtonDisplay->currentNitrous = left;
  hudNitrousDisplay->anyNitrousAvailable = hudNitrousButtonDisplay->anyNitrousAvailable = isAvailable;
  hudNitrousButtonDisplay->displayOverride = mNitrousOverride;
}

void RaceHUDController::FollowGear() {
  const GearBox& gearBox = mHumanCar->GearBox;
  // Stores the new gear and compares the old one in a single step, so what follows runs once per
  // change and not in each frame.
  if (std::exchange(mLastGear, gearBox.CurrentGear) == gearBox.CurrentGear) return;
  // The paddle works from second gear upwards.
  HUDAnimator->EnableGearDownPaddle(gearBox.CurrentGear > 1);
  // No change up is left to ask for, so a prompt still standing is cleared.
  if (gearBox.IsInTopGear()) hudRaceGearMessageLower->ResetText();
}

void RaceHUDController::SlideReflection() {
  const Vector2 scale = TachoOverlayEnvScale * ScreenSizeInUnits();
  // The car's z drives the slide: at 0.02 for each metre, 100 metres shift the reflection by 2.
  const Vector2 offset =
      TachoOverlayEnvOffset + Vector2(mHumanCar->Position.z * TachoOverlayEnvScrollSpeed, scale.y);
  hudTachoOverlay->OwnMaterial()->SetVector("_EnvMapScaleOffset", Vector4(scale, offset));
}
