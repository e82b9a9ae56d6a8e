// A bubble that points to the gear lights of the HUD, from their right: above them stands the car.
#pragma once

#include "cars/car_rules.h"
#include "race_scene/hud/race_hud_controller.h"
#include "ui/popups/bubble_manager.h"

inline Ref<BubbleMessage> ShowGearLightsHint(const TextId& text, float raisedBy, float fontSize) {
  constexpr float kShoulder = 0.56f, kBelowTop = 0.26f;  // of the lights' arc
  constexpr float kWidth = 1.65f;                        // fits beside them in a narrow window
  const Vector3 lights = RaceHUDController::Instance()->GetCentralGearChangeDevicePosition();
  const bool pointsDown = !CarRules::Current().CarGearLightData.CirclularDeviceIsActive;
  return BubbleManager::Instance()->ShowMessage(
      text, false, lights + Vector3(kShoulder, raisedBy - kBelowTop, 0), pointsDown, 0, fontSize, kWidth);
}
