// What the strip has for the cars that race on it: where they start, the lights that fall on them, and what
// they mirror.
#pragma once

#include <vector>

#include "core/singleton.h"
#include "visuals/reflections/car_reflection_map_manager.h"

class Collider;
class Light;
class MeshRenderer;
class RaceCarLightingCrossFade;
class Texture;

class RaceEnvironmentSettings : public LastMade<RaceEnvironmentSettings> {
 public:
  bool IsRealtimeReflectionAvailable() const {
    return ParaboloidReflectionsEnabled && !ParaboloidReflectionMeshes.empty();
  }

  bool IsInTown = true;     // whose lights and fairs are heard from afar; elsewhere it is the wind
  Asset<Texture> Painting;  // of the strip: it stands behind a race's results
  Ref<SceneObject> HumanStartPosition, AiStartPosition;
  Ref<Light> CarAmbientLight, CarMidLight, CarDirectionalLight, CarSpecLight;  // for both cars
  Ref<RaceCarLightingCrossFade> HumanLightingManager, AiLightingManager;       // may be missing
  Ref<SceneObject> Crowds;                                                     // has a MeshRenderer
  ReflectionTexType ReflectionTextureType = ReflectionTexType::RaceDowntown;
  bool ParaboloidReflectionsEnabled = false;
  std::vector<Ref<MeshRenderer>> ParaboloidReflectionMeshes;
  std::vector<Ref<Collider>> EnvFlareColliders;  // what hides the glare of headlamps
  // What else their paint mirrors: a long light above either side, the road, the lamps' light on it, and a low sun.
  Colour LightsInPaint{1.3f, 1.55f, 2.1f}, RoadInPaint{0.14f, 0.16f, 0.26f}, PoolsInPaint{0.8f, 0.55f, 0.3f};
  float SunInPaint = 0;

  // Each car's own, made here and moved by RaceLightsManager.
  Ref<Light> CarDirectionalLight_Human2, CarDirectionalLight_AI2, CarSpecLight_Human, CarSpecLight_AI;

 private:
  void OnCreate() override;

  FIELDS(Component, IsInTown, Painting, HumanStartPosition, AiStartPosition, CarAmbientLight, CarMidLight,
         CarDirectionalLight, CarSpecLight, HumanLightingManager, AiLightingManager, Crowds,
         ReflectionTextureType, ParaboloidReflectionsEnabled, ParaboloidReflectionMeshes, EnvFlareColliders,
         LightsInPaint, RoadInPaint, PoolsInPaint, SunInPaint)
};
