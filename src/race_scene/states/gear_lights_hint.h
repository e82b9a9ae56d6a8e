// A bubble that points to the gear lights of the HUD.
#pragma once

#include "data/cars/car_rules.h"
#include "race_scene/hud/race_hud_controller.h"
#include "ui/bubbles/bubble_manager.h"

// Places a bubble at the HUD's central gear change device, lifted by raisedBy, and returns the
// message so that the caller can dismiss it later. It points down unless the circular device is
// active. The race HUD has to exist by then, as its instance is used unchecked.
inline Ref<BubbleMessage> ShowGearLightsHint(const TextId& text, float raisedBy, float fontSize) {
  const Vector3 lights = RaceHUDController::Instance()->GetCentralGearChangeDevicePosition();
  const bool pointsDown = !CarRules::Current().CarGearLightData.CirclularDeviceIsActive;
  return BubbleManager::Instance()->ShowMessage(text, false, lights + Vector3(0, raisedBy, 0), pointsDown,
                                                0.5f, fontSize);
}
