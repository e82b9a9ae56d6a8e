// Makes sure that no frame of a race waits for the graphics driver. When the cars are on the line, and the loading
// panel still covers them, all that may come into sight is drawn once at no size: that compiles its shaders, and
// hands over its meshes and pictures.
#pragma once

#include <vector>

#include "engine/object/asset.h"
#include "engine/object/component.h"

class Template;

class RaceWarmUp : public Component {
 public:
  std::vector<Asset<Template>> Kept;  // what may be built in the middle of a race stays loaded

 private:
  void OnDraw(Camera& camera) override;
  void DrawEverything(Camera& camera);

  FIELDS(Component, Kept)
};
