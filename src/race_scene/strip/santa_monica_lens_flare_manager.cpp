/*
 * Turns its object to the main camera in each frame, and sets the flare's brightness by the
 * camera's z. Where the race's level of detail is not above RaceMed, it switches itself and the
 * flare off at creation and loads no look for it.
 */
#include "race_scene/strip/santa_monica_lens_flare_manager.h"

#include "engine/draw/camera.h"
#include "engine/draw/lens_flare.h"
#include "platform/car_quality_settings.h"

COMPONENT(SantaMonicaLensFlareManager)

bool SantaMonicaLensFlareManager::IsSupported() {
  return CarQualitySettings::RaceLod() > CarShaderLod::RaceMed;
}

void SantaMonicaLensFlareManager::OnCreate() {
  mFlare = Get<LensFlare>();
  SetEnabled(IsSupported());
  if (!mFlare) return;
  mFlare->SetEnabled(IsSupported());
  if (IsSupported()) mFlare->Look = Flare::Load(FlareResourcePath);
}

void SantaMonicaLensFlareManager::OnFrame() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  const Vector3 eye = camera->Owner()->Position();
  Owner()->LookAt(eye);
  // The 800 metres are squeezed into the curve's 8: z 400 reads it at 4.
  if (mFlare && !FlareBrightnessCurve.Empty())
    mFlare->Brightness =
        FlareBrightnessCurve.At(eye.z * FLARE_ANIM_CURVE_LENGTH / TRACK_LENGTH) * BrightnessMultiplier;
}
