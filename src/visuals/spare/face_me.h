// A tinted quad that turns towards the main camera while that is near. Its parent's z is up.
// Would be used by scenes with flat trees, glows or signs.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class FaceMe : public Component {
 public:
  void SetColour();  // of the mesh, for all who share it

  bool AutoRotate = false;
  Colour VertexColour = Colours::White;

 private:
  void OnCreate() override { SetColour(); }
  void OnFrame() override;

  FIELDS(Component, AutoRotate, VertexColour)
};
