// Takes its object along a spline, round and round.
#pragma once

#include "race_scene/strip/spline.h"

class SplineFollower : public Component {
 public:
  Ref<Spline> spline;
  float speed = 0.5f, lookAhead = 1, t = 0;

 private:
  void OnFrame() override;

  FIELDS(Component, spline, speed, lookAhead, t)
};
