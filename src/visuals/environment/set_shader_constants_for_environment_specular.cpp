/*
 * Writes the light's colour and direction to global shader values each frame, and turns the colour
 * black when disabled.
 */
#include "visuals/environment/set_shader_constants_for_environment_specular.h"

#include "engine/draw/draw.h"
#include "engine/draw/shading/light.h"

COMPONENT(SetShaderConstantsForEnvironmentSpecular)

void SetShaderConstantsForEnvironmentSpecular::OnFrame() {
  const Ref<Light> light = Get<Light>();
  // A light that stops matching is no longer followed, but its last values stay until OnDisable.
  if (!light || light->Kind != LightKind::Directional || Owner()->Tag() != "EnvSpecDirectionalLight") return;
  Draw::SetGlobalColour("_DirectionalEnvLightColor", light->Tint * light->Intensity);
  Draw::SetGlobalVector("_DirectionalEnvLightDir", Vector4(-light->Direction(), 0));
}

void SetShaderConstantsForEnvironmentSpecular::OnDisable() {
  Draw::SetGlobalColour("_DirectionalEnvLightColor", Colours::Black);
}
