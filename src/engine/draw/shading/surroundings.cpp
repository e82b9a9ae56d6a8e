/*
 * Hands the scene's fog and ambient light to shaders through GlobalValues.
 */
#include "engine/draw/shading/surroundings.h"

#include "engine/draw/shading/global_values.h"

COMPONENT(Surroundings)

void Surroundings::Apply() {
  const float slope = 1 / std::max(FogEnd - FogStart, 0.001f);
  // With 50 and 600, x * slope - FogStart * slope runs from 0 to 1 between them.
  GlobalValues::Change("_FogCoefs").Vector = {slope, -FogStart * slope, FogDensity, FogPower};
  GlobalValues::Change("_FogColor").Vector = FogTint.ToVector();
  GlobalValues::Change("_Ambient").Vector = Ambient.ToVector();
  GlobalValues::Change("_Surroundings").Picture = Reflection;
}
