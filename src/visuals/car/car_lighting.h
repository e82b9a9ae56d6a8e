// Keeps one material lit by the light on this object.
#pragma once

#include "engine/object/asset.h"
#include "engine/object/component.h"

class Light;
class Material;

class CarLighting : public Component {
 public:
  Asset<Material> CarMaterial;

 private:
  void OnFrame() override;

  Ref<Light> mLight;

  FIELDS(Component, CarMaterial)
};
