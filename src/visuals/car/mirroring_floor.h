// Cars mirrored in a polished floor, where drawing is dear: a simple copy of the car, upside down, that the floor lets
// through. The wet road of a race has a way of its own.
#pragma once

#include "engine/object/component.h"

// A floor that mirrors. It lies at height 0.
class MirroringFloor : public Component {
 public:
  static bool IsThere();

 private:
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(Component)
};

// On the car's copy: shows it while there is such a floor, in the paint that the car has at the moment.
class MirroredInFloor : public Component {
 public:
  ObjectName PaintedLike = "BodyShell";  // below the same car

 private:
  void OnCreate() override;
  void OnLateFrame() override;

  Ref<class MeshRenderer> mImage, mCar;
  FIELDS(Component, PaintedLike)
};
