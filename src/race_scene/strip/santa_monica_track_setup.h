// Tells the water beside the strip where the light in the sky is, so that it lays a path towards it.
#pragma once

#include "engine/draw/shading/light.h"

class SantaMonicaTrackSetup : public Component {
 public:
  Ref<Light> SunLight;
  Ref<SceneObject> WaterPlane;

 private:
  void OnStart() override;

  FIELDS(Component, SunLight, WaterPlane)
};
