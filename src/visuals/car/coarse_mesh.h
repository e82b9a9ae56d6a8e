// A second mesh for its object's renderer, for where triangles are dear. Without one, nothing is drawn there.
#pragma once

#include "engine/object/asset.h"
#include "engine/object/component.h"

class Mesh;

class CoarseMesh : public Component {
 public:
  void Use(bool use);

  Asset<Mesh> Shape;

 private:
  Asset<Mesh> mFine;  // while the coarse one is in use

  FIELDS(Component, Shape)
};
