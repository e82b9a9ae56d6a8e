// While the showroom's camera is at the front: a drag spins the car on its turntable, and moves the camera a little.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class ShowroomCamFront : public Component {
 public:
  float incomingRotationSpeed = 30;  // degrees in a second, at which it takes the camera over

 private:
  void OnEnable() override;
  void OnFrame() override;

  Vector2 ReadDrag() const;
  void TurnCar();
  void KeepWithinLimits();
  void Orbit();

  Ref<SceneObject> pivot, Turntable;
  Curve dampCurve = Curve::Linear(0, 1, 1, 0);  // what is left of a speed, over its duration
  float dampDurationCar = 2, dampDurationCamera = 1;
  float speedLimit = 500, cameraSpeedMultiplier = 0.1f, fingerSensitivity = 0.25f;
  // As sines: towards the back, and upwards.
  float frontCamMinHorizAngle = -0.8f, frontCamMaxHorizAngle = 0.25f;
  float frontCamBotVertAngle = -0.05f, frontCamTopVertAngle = 0.27f;

  float mSecondsSinceDrag = 0;
  float mStartCarSpeed = 0, mCarSpeed = 0;  // degrees in a second
  Vector2 mStartCameraSpeed{0}, mCameraSpeed{0};

  FIELDS(Component, incomingRotationSpeed, pivot, Turntable, dampCurve, dampDurationCar, dampDurationCamera,
         speedLimit, cameraSpeedMultiplier, fingerSensitivity, frontCamMinHorizAngle, frontCamMaxHorizAngle,
         frontCamBotVertAngle, frontCamTopVertAngle)
};
