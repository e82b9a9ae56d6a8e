/*
 * Turns a one-finger drag into two speeds, one for the car and one for the camera around its
 * pivot, and lets both die away along a curve. OnFrame reads the drag, turns the car, brakes at
 * the limits and then moves the camera. The curve is applied to the start speeds, so a change to
 * those lasts, while the current speeds are worked out afresh each frame.
 */
#include "screens/showroom/room/showroom_cam_front.h"

#include "engine/object/time.h"
#include "screens/garage/camera/room_view.h"
#include "screens/showroom/cutscenes/showroom_cutscene.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "ui/input/input_owner.h"
#include "ui/input/touch_manager.h"

COMPONENT(ShowroomCamFront)

namespace {

// What is left of a speed after a frame: less near the limit towards which it goes, and nothing beyond.
float Brake(float place, float speed, float lowest, float highest) {
  // Places are sines here. A sixtieth of a second leaves 0.7 of the speed and a thirtieth 0.49, so
  // braking takes the same time at either frame rate.
  constexpr float kNear = 0.1f, kLeftAfterASixtieth = 0.7f;
  const float room = speed > 0 ? highest - place : place - lowest;
  if (speed == 0 || room >= kNear) return 1;
  return room < 0 ? 0 : std::pow(kLeftAfterASixtieth, Time::Delta() * 60);
}

}  // namespace

// It drifts on the way it came.
void ShowroomCamFront::OnEnable() {
  mSecondsSinceDrag = mStartCarSpeed = mCarSpeed = 0;
  mCameraSpeed =
      mStartCameraSpeed = {-incomingRotationSpeed * ShowroomCameraManager::Instance()->CamFlipMul, 0};
}

void ShowroomCamFront::OnFrame() {
  mSecondsSinceDrag += Time::Delta();
  if (const Vector2 drag = ReadDrag(); drag != Vector2(0)) {
    mSecondsSinceDrag = 0;
    // A drag adds to the speed that is left, so quick swipes build up, for the car as far as
    // speedLimit.
    mStartCarSpeed = mCarSpeed + drag.x;
    mStartCameraSpeed = mCameraSpeed + drag * Vector2(1, -3);
  }
  mCarSpeed =
      Clamp(dampCurve.At(mSecondsSinceDrag / dampDurationCar) * mStartCarSpeed, -speedLimit, speedLimit);
  TurnCar();
  // This scales the start speed, so it comes before the camera's speed is derived from it, or the
  // brake would act a frame late.
  KeepWithinLimits();
  mCameraSpeed = dampCurve.At(mSecondsSinceDrag / dampDurationCamera) * mStartCameraSpeed;
  Orbit();
}

Vector2 ShowroomCamFront::ReadDrag() const {
  const auto& touches = TouchManager::Instance()->Touches();
  if (touches.size() != 1 || WhoHasInput() != InputOwner::Screen || ShowroomCutscene::IsRunning() ||
      !RoomView::AboveTiles(false).Contains(RoomView::PartOfScreen(touches[0].Position)))
    return Vector2(0);
  return touches[0].DeltaPosition * fingerSensitivity;
}

void ShowroomCamFront::TurnCar() {
  if (std::abs(mCarSpeed) < 0.01f) return;
  const Quaternion turn = FromEuler({0, -mCarSpeed * Time::Delta(), 0});
  for (SceneObject* object : {SceneManagerShowroom::CurrentCar(), Turntable})
    if (object) object->SetRotation(glm::normalize(object->Rotation() * turn));
}

void ShowroomCamFront::KeepWithinLimits() {
  const Vector3 offset = Owner()->Position() - pivot->Position();
  const float across = glm::normalize(Vector2(offset.x, offset.z)).x;
  const float up = glm::normalize(Vector2(offset.y, offset.z)).x;
  // The two sides mirror each other in z, so the same turn moves x opposite ways; with this factor
  // a positive speed means a growing x on both.
  const float side = ShowroomCameraManager::Instance()->CamFlipMul;
  mStartCameraSpeed.x *=
      Brake(across, mStartCameraSpeed.x * side, frontCamMinHorizAngle, frontCamMaxHorizAngle);
  mStartCameraSpeed.y *= Brake(up, mStartCameraSpeed.y, frontCamBotVertAngle, frontCamTopVertAngle);
}

// A slow frame doesn't carry it far beyond a limit.
void ShowroomCamFront::Orbit() {
  constexpr float kLargestStep = 2;
  const Vector2 degrees =
      glm::clamp(mCameraSpeed * cameraSpeedMultiplier * Time::Delta(), -kLargestStep, kLargestStep);
  if (degrees == Vector2(0)) return;
  // The tilt goes first, about the camera's own right, then the turn about the upright axis;
  // FromEuler takes degrees, angleAxis radians.
  const Quaternion turn =
      FromEuler({0, degrees.x, 0}) * glm::angleAxis(degrees.y * kDegrees, Owner()->Right());
  Owner()->SetPosition(pivot->Position() + turn * (Owner()->Position() - pivot->Position()));
  Owner()->LookAt(pivot->Position());
}
