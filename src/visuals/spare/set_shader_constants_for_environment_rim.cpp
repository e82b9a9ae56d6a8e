/*
 * Writes a time and a light's colour to global shader values each frame, so that changes to the
 * light's tint or intensity show at once.
 */
#include "visuals/spare/set_shader_constants_for_environment_rim.h"

#include "engine/draw/draw.h"
#include "engine/draw/shading/light.h"
#include "engine/object/time.h"
#include "handover/race.h"

COMPONENT(SetShaderConstantsForEnvironmentRim)

void SetShaderConstantsForEnvironmentRim::OnFrame() {
  // In a pause nothing is written, and shaders go on reading the last value.
  if (!Handover::Pause.isGamePaused) Draw::SetGlobalFloat("_GlobalTime", static_cast<float>(Time::RealNow()));
  const Ref<Light> light = Get<Light>();
  if (light && light->Kind == LightKind::Point && Owner()->Tag() == "EnvSpecRimLight")
    Draw::SetGlobalColour("_EnvRimLightColor", light->Tint * light->Intensity);
}
