/*
 * Makes four lights at creation, two for each car, each on an object of its own under this one.
 * They are not among the FIELDS, so they come from here and not from the scene's data.
 */
#include "race_scene/strip/race_environment_settings.h"

#include "engine/draw/collider.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"

COMPONENT(RaceEnvironmentSettings)

void RaceEnvironmentSettings::OnCreate() {
  const auto makeLight = [&](const char* name) { return (new SceneObject(name, Owner()))->Add<Light>(); };
  CarDirectionalLight_Human2 = makeLight("CarDirectionalLight2_Human");
  CarDirectionalLight_AI2 = makeLight("CarDirectionalLight2_AI");
  CarSpecLight_Human = makeLight("CarSpecLight_Human");
  CarSpecLight_AI = makeLight("CarSpecLight_AI");
}
