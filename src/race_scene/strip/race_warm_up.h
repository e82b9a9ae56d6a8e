// Makes sure that no frame of a race waits for the graphics driver. When the cars are on the line, and the loading
// panel still covers them, all that may come into sight is drawn once at no size: that compiles its shaders, and
// hands over its meshes and pictures.
#pragma once

#include "engine/object/component.h"

class RaceWarmUp : public Component {
 private:
  void OnDraw(Camera& camera) override;
  void DrawEverything(Camera& camera);

  FIELDS(Component)
};
