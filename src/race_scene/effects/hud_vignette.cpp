/*
 * Turns the distance the player has gone into a share between two looks, and writes the blend into
 * a material each frame. Both halves wear one copy of the material, made in OnCreate before the
 * first write, so a single write reaches both and the shared original keeps its values.
 */
#include "race_scene/effects/hud_vignette.h"

#include "cars/physics/car_physics.h"
#include "engine/app/screen.h"
#include "engine/draw/renderer.h"
#include "race_scene/race/players_car.h"
#include "race_scene/race/race_controller.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(HUDVignette)

void HUDVignette::OnCreate() {
  mMaterial = Left->Get<Renderer>()->SharedMaterial()->Copy();
  for (const Ref<SceneObject>& half : {Left, Right}) half->Get<Renderer>()->SetSharedMaterial(mMaterial);
  FitScreen();
  Screen::Resized.Add(this, &HUDVignette::FitScreen);
}

void HUDVignette::FitScreen() {
  for (const Ref<SceneObject>& half : {Left, Right})
    half->SetLocalScale({GUICamera::ScreenWorldWidth() * 0.5f, GUICamera::ScreenWorldHeight(), 1});
}

float HUDVignette::ShareAt(float distance, float raceDistance) const {
  constexpr float kOpensWithin = 20;  // metres
  // Runs backwards, from 1 at the line to 0 twenty metres on: 410 m of a 400 m race give (410 -
  // 420) / (400 - 420) = 0.5.
  if (distance > raceDistance) return InverseLerp(raceDistance + kOpensWithin, raceDistance, distance);
  return InverseLerp(MinRacePercent, MaxRacePercent, distance / raceDistance);
}

void HUDVignette::OnFrame() {
  const Ref player = PlayersCar();
  const float length = RaceController::RaceDistance(),
              gone = player ? player->CarPhysics->DistanceTravelled : 0;
  // The test value is a fraction of the race; above 1 it shows the opening behind the line.
  const float share = ShareAt(TestRacePercent != 0 ? TestRacePercent * length : gone, length);
  mMaterial->SetFloat("_Scale", Lerp(MinScale, MaxScale, share));
  mMaterial->SetFloat("_Power", Lerp(MinPower, MaxPower, share));
  mMaterial->SetFloat("_RadiusX", Lerp(MinRadiusX, MaxRadiusX, share));
  mMaterial->SetFloat("_RadiusY", Lerp(MinRadiusY, MaxRadiusY, share));
}
