// Turns a globe by moving its picture; what floats above it goes along.
// Would be used by a map with a globe.
#pragma once

#include "engine/object/component.h"

class EarthScroll : public Component {
 public:
  float scrollSpeed = 0.005f;  // turns in a second
  Ref<SceneObject> particles;

 private:
  void OnFrame() override;

  float mOffset = 1;

  FIELDS(Component, scrollSpeed, particles)
};
