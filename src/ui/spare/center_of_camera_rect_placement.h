// Keeps its object in the middle of what the main camera shows, counted from the screen's upper left corner.
// Would be used by a template that draws into the 3D picture.
#pragma once

#include "engine/object/component.h"

class CenterOfCameraRectPlacement : public Component {
 public:
  void UpdatePos();

 private:
  void OnCreate() override { UpdatePos(); }
  void OnFrame() override { UpdatePos(); }
};
