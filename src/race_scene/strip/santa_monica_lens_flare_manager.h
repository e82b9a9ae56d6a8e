// The spots that the light in the sky makes in the lens, as bright as a curve says for the camera's place along the
// strip. It drives the LensFlare of its object, where the cars' quality allows one.
#pragma once

#include <string>

#include "engine/base/curve.h"
#include "engine/object/component.h"

class LensFlare;

class SantaMonicaLensFlareManager : public Component {
 public:
  static constexpr float FLARE_ANIM_CURVE_LENGTH = 8, TRACK_LENGTH = 800;

  static bool IsSupported();

  float BrightnessMultiplier = 1;
  std::string FlareResourcePath;
  Curve FlareBrightnessCurve;

 private:
  void OnCreate() override;
  void OnFrame() override;

  Ref<LensFlare> mFlare;

  FIELDS(Component, BrightnessMultiplier, FlareResourcePath, FlareBrightnessCurve)
};
