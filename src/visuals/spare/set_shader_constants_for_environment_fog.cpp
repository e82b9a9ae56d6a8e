/*
 * Packs the fog's settings into one global vector and a colour on creation; a later change to the
 * fields needs another call of SetConstants.
 */
#include "visuals/spare/set_shader_constants_for_environment_fog.h"

#include "engine/draw/draw.h"

COMPONENT(SetShaderConstantsForEnvironmentFog)

void SetShaderConstantsForEnvironmentFog::SetConstants() const {
  // A start of 10 and an end of 60 give 0.02 and -0.2, so that distance * x + y runs from 0 to 1
  // between them. The lower limit keeps equal ends from dividing by zero.
  const float slope = 1 / std::max(FogEnd - FogStart, 0.001f);
  Draw::SetGlobalVector("_FogCoefs", {slope, -FogStart * slope, FogDensity, FogPower});
  Draw::SetGlobalColour("_FogColor", FogColor);
}
