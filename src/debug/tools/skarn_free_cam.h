// Flies the camera that it is on.
//
//   right button    looks around; W A S D Q E fly, faster with Shift     middle button   slides
//   Alt and right   forwards and backwards, as the wheel                 Alt and left    circles
#pragma once

#include "engine/object/component.h"

class SkarnFreeCam : public Component {
 public:
  static bool MouseInsideGameWindow();

 private:
  void OnFrame() override;
  void Fly();
  void Move(Vector3 alongOwnAxes);
  void TurnAround(Vector3 pivot, Vector2 degrees);
  void Orbit(Vector2 mouse);
};
