// The shots of the garage: the one that circles the car as the player drags it, and two helpers.
#pragma once

#include "race_scene/cameras/camera_behaviours.h"

// A cutscene's screen derives from this, too, and so moves the circling camera in the player's place.
struct GarageCameraDirections {
  bool RunRotateCam = true;
  float CameraSpeed = 0;  // degrees in a second; it turns at twice that
  float CameraFov = 35, CameraHeight = 1.5f;
  float FocusOnBodyTimer = 0, BodyCameraFov = 25;  // timers run from 0 to 1
  float FocusOnWheelTimer = 0, WheelCameraFov = 15, WheelCameraSpeed = 0, WheelCameraHeight = 0.5f;
  bool ResetCameraForWorkshop = false;  // holds it at the place where cutscenes begin
};

class GarageCamBehaviour : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState& state) override;

  static float GetIdealDistanceFromCar();

 private:
  void HoldUpgradePose(CameraState& state);
  Vector2 FollowDirections(const GarageCameraDirections& directions, CameraState& state);
  Vector2 ReadDrag() const;
  void Accelerate(Vector2 input, float damping, float height);
  void TurnToRear(Vector3 from);
  void Circle(CameraState& state) const;
  static void Shake(CameraState& state);

  Ref<SceneObject> lookAt;
  float maxFieldOfView = 55;                         // from the highest place
  Curve dampCurve = Curve::Linear(0, 1, 1, 0);       // what is left of the speed, over dampDuration
  Curve limitDampCurve = Curve::Linear(0, 1, 1, 0);  // the same over the last way up or down
  float dampDuration = 1;
  float fingerSensitivity = 180,
        speedLimit = 380;  // degrees in a second: for a drag across the screen, and at most

  float mSway = 1;  // of the view of upgrades
  double mDampStartTime = 0;
  Vector2 mDampStartSpeed{0}, mSpeed{0};  // around the car, and upwards

  FIELDS(BaseBehaviour, lookAt, maxFieldOfView, dampCurve, limitDampCurve, dampDuration, fingerSensitivity,
         speedLimit)
};

// Stands still on the side on which the camera is, as far away as suits the car.
class GarageCamDefaultPos : public BaseBehaviour {
 public:
  void OnActivate() override;
  void OnUpdate(CameraState& state) override;

 private:
  float fieldOfView = 35;
  Ref<SceneObject> carPlacement, lookAt;

  FIELDS(BaseBehaviour, fieldOfView, carPlacement, lookAt)
};

// Ends its shot in black only while the film is running.
class GarageCameraFade : public CameraFade {
 public:
  void OnUpdate(CameraState& state) override;
};
