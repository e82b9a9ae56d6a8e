// Makes one mesh of many that never move, before they are first seen, and leaves.
// Would be used by scenes with many still parts.
#pragma once

#include <vector>

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class AutoCombiner : public Component {
 public:
  std::vector<Ref<SceneObject>> ToCombine;
  Asset<Material> CombineMaterial;

 private:
  void OnStart() override;

  FIELDS(Component, ToCombine, CombineMaterial)
};
