// A shake of the UI's camera that belongs to somebody, and ends with him.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/object.h"

class GUICameraShake;

class OwnCameraShake {
 public:
  OwnCameraShake() = default;
  OwnCameraShake(const OwnCameraShake&) = delete;
  OwnCameraShake& operator=(const OwnCameraShake&) = delete;
  ~OwnCameraShake();

  // One that is running begins anew. Without a length it lasts as long as its curve.
  void Start(const Curve& strength, float pushForce = 0.4f, float seconds = 0,
             float timeBetweenPushes = 0.1f);
  void End();
  bool IsRunning() const;

 private:
  Ref<GUICameraShake> mShake;
};
