// A camera's flash in the crowd. It swells, dies and switches its object off; switched on, it flashes anew.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class FlashBulbFlare : public Component {
 public:
  Curve FlashCurve;        // its scale, over times from 0 to 1
  float lifetime = 0.15f;  // seconds, at least
  float size = 3.5f;       // at least

 private:
  void OnStart() override;
  void OnFrame() override;

  float mTimer = 0, mActiveLifetime = 0, mActiveSize = 0;

  FIELDS(Component, FlashCurve, lifetime, size)
};
