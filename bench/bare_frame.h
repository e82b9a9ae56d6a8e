// What whole frames are compared with: 80,000 plainly lit triangles that cover the picture, drawn and finished.
#pragma once

#include "engine/draw/material.h"
#include "engine/draw/mesh.h"

// Needs a window. It takes no notice of the scene, so it can take turns with a running game.
class BareFrame {
 public:
  BareFrame();
  void Draw() const;

 private:
  Mesh mSheet;
  Material mLook;
};
