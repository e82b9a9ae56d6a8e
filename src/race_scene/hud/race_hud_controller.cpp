#include "race_scene/hud/race_hud_controller.h"

#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_banner.h"
#include "race_scene/pause_game.h"
#include "ui/input/input_manager.h"

COMPONENT(RaceHUDController)

// STAND-IN: there are no gauges.

namespace {
Ref<RaceHUDController> gInstance;
}

Ref<RaceHUDController> RaceHUDController::Instance() {
  return gInstance;
}

void RaceHUDController::OnCreate() {
  if (gInstance) return;
  gInstance = this;
  HUDAnimator = Get<RaceHUDAnimator>();
  hudInputManager->PauseButtonPressed.Add(nullptr, [] { PauseGame::Pause(); });
  hudInputManager->PauseKeyPressed.Add(&PauseGame::PauseIfInRace);
}

void RaceHUDController::Reset(CarPhysics* humanPhysics, float) {
  mHumanCar = humanPhysics;
  HUDAnimator->Reset();
  hudRaceCentreMessage->Reset();
}

void RaceHUDController::Restart() {
  HUDAnimator->Reset();
}
void RaceHUDController::HookupGearEvents() {}
void RaceHUDController::SetOpponentPhysics(CarPhysics* physics) {
  mOpponentCar = physics;
}
void RaceHUDController::SetRaceTime(float) {}
void RaceHUDController::HideBottomObjects() {}
Vector3 RaceHUDController::GetCentralGearChangeDevicePosition() const {
  return {};
}
