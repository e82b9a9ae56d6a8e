// Cars mirrored in a wet road: a simple copy of the car, upside down, that the road lets through.
#pragma once

#include "engine/object/component.h"

// A road that mirrors. It stands at height 0.
class WetRoad : public Component {
 public:
  static bool IsThere();

 private:
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(Component)
};

// On the car's copy: shows it while there is such a road, in the paint that the car has at the moment.
class MirroredInRoad : public Component {
 public:
  ObjectName PaintedLike = "BodyShell";  // below the same car

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  Ref<class MeshRenderer> mImage, mCar;
  FIELDS(Component, PaintedLike)
};
