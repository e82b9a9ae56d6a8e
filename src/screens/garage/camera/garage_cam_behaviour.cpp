/*
 * Works out position, rotation and field of view for the garage's shots. The circling shot gets
 * its speed from a directing screen or from the player's drags, lets it die away along a curve,
 * and has Circle move the camera by it over a sphere round the car. It starts from where the main
 * camera stands, so each frame builds on the one before. The camera manager holds what the shots
 * share with the rest of the garage: the upgrade pose, the turn to the rear, the shake and the
 * idle time.
 */
#include "screens/garage/camera/garage_cam_behaviour.h"

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/object/time.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/camera/room_view.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/input/input_owner.h"
#include "ui/input/touch_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

COMPONENT(GarageCamBehaviour)
COMPONENT(GarageCamDefaultPos)
COMPONENT(GarageCameraFade)

namespace {

constexpr float kLowest = 0.2f, kHighest = 4, kBrakingWay = 0.8f;  // metres

Vector3 AtHeightOfBody(const SceneObject& lookAt) {
  return {lookAt.Position().x, 0.8f, lookAt.Position().z};
}

float Eased(float timer) {
  return (1 - std::cos(kPi * timer)) / 2;
}

// Runs between -1 and 1 on real time; the speed is in radians in a second.
float Swing(double speed) {
  return static_cast<float>(std::sin(speed * Time::RealNow()));
}

// Judged in the car's own space, where positive x is right and negative z is behind. Null without
// a car or a matching wheel.
const SceneObject* RearRightWheel() {
  if (const Ref car = SceneManagerGarage::Instance()->currentCarVisuals)
    for (const SceneObject* wheel : car->Wheels3D())
      if (wheel->LocalPosition().x > 0 && wheel->LocalPosition().z < 0) return wheel;
  return nullptr;
}

}  // namespace

// It drifts a little at first, which shows that it can be moved.
void GarageCamBehaviour::OnActivate() {
  mDampStartSpeed = {-12, 0};
  mDampStartTime = Time::Now();
}

float GarageCamBehaviour::GetIdealDistanceFromCar() {
  const Ref car = SceneManagerGarage::Instance()->currentCarVisuals;
  const float halfLength = car ? car->BodyBounds().Size().z / 2 : 2.5f;
  // A half length of 2.5 gives a distance of 6.5, and 3 gives 7.25. Without a car the result is
  // 6.5 as well.
  return (halfLength - 2.5f) * 1.5f + 6.5f;
}

void GarageCamBehaviour::OnUpdate(CameraState& state) {
  if (GarageCameraManager::Instance()->UseUpgradeScreenCameraPose) {
    // This pose bypasses the circling altogether, so drags aren't read while it is held.
    HoldUpgradePose(state);
    return Shake(state);
  }
  state.position = Camera::Main()->Owner()->Position();
  state.LookAt(lookAt->Position());
  const auto* directions = VexaScreenManager::Live<GarageCameraDirections>();
  if (directions && directions->RunRotateCam) {
    mSpeed = FollowDirections(*directions, state);
    // The speed is passed in as input on top of itself, so a directed 10 degrees in a second
    // becomes 20. A damping of 1 keeps it from dying away.
    Accelerate(mSpeed, 1, state.position.y);
  } else {
    // Counted from the last input: with the default curve and duration, 0.25 seconds later 0.75 of
    // the speed is left.
    const float damping = dampCurve.At(static_cast<float>(Time::Now() - mDampStartTime) / dampDuration);
    const Vector2 drag = ReadDrag();
    Accelerate(drag, damping, state.position.y);
    if (drag != Vector2(0)) GarageCameraManager::Instance()->TurnsToRear = false;
    // Must follow Accelerate, whose speed it replaces for as long as the turn lasts.
    TurnToRear(state.position - lookAt->Position());
  }
  Circle(state);
  // At a height of 2.1, midway between 0.2 and 4, the result is midway between the incoming field
  // of view and maxFieldOfView.
  if (!directions)
    state.fov = Lerp(state.fov, maxFieldOfView, InverseLerp(kLowest, kHighest, state.position.y));
  Shake(state);
}

void GarageCamBehaviour::HoldUpgradePose(CameraState& state) {
  const SceneObject& pose = *GarageCameraManager::Instance()->UpgradeScreenCameraPose;
  constexpr float kUntilRest = 4;  // seconds, before and while it comes to rest when nobody does anything
  const bool isWatched = GarageCameraManager::Instance()->IdleTimer < kUntilRest;
  // At an idle time of 6 seconds the sway is down to about a half, and at 8 it is gone. Input
  // brings it back just as gradually.
  mSway = MoveTowards(mSway, isWatched ? 1.0f : 0.0f, Time::Delta() / kUntilRest);
  // The two speeds differ, so the sideways and upward movements drift out of step instead of
  // tracing one short line.
  state.position = pose.Position() + pose.Right() * (mSway * 0.1f * Swing(0.5)) +
                   pose.Up() * (mSway * 0.05f * Swing(0.71));
  state.rotation = pose.Rotation();
  state.fov = 30 * RoomView::Widening();
}

// Answers how fast it is to turn.
Vector2 GarageCamBehaviour::FollowDirections(const GarageCameraDirections& directions, CameraState& state) {
  const float onWheel = Eased(directions.FocusOnWheelTimer);
  const float fov = Lerp(directions.CameraFov, directions.BodyCameraFov, Eased(directions.FocusOnBodyTimer));
  // The wheel is blended in last and so wins over the body: at a full wheel timer the body's value
  // no longer counts.
  state.fov = Lerp(fov, directions.WheelCameraFov, onWheel) * RoomView::Widening();
  state.position.y = Lerp(directions.CameraHeight, directions.WheelCameraHeight, onWheel);
  // Replaces the height set just above, too, and has to come before LookAt, which aims from this
  // position.
  if (directions.ResetCameraForWorkshop) state.position = {-2, 1.5f, 5};
  const SceneObject* wheel = RearRightWheel();
  const Vector3 body = AtHeightOfBody(*lookAt);
  state.LookAt(wheel ? Lerp(body, wheel->Position(), onWheel) : body);
  return {Lerp(directions.CameraSpeed, directions.WheelCameraSpeed, onWheel), 0};
}

Vector2 GarageCamBehaviour::ReadDrag() const {
  Vector2 pixels{0};
  if (WhoHasInput() != InputOwner::Screen ||
      VexaScreenManager::Instance()->CurrentScreen() == ScreenID::Credits)
    return pixels;
  for (const GenericTouch& touch : TouchManager::Instance()->Touches())
    if (GarageCameraManager::Instance()->IsOnGarage(touch.Position)) pixels += touch.DeltaPosition;
  // A drag over half the screen's width gives 0.5 * 180 = 90 degrees in a second. Several fingers
  // add up.
  return pixels / Vector2(Screen::Width(), -Screen::Height()) * fingerSensitivity;
}

void GarageCamBehaviour::Accelerate(Vector2 input, float damping, float height) {
  if (input != Vector2(0)) {
    mDampStartTime = Time::Now();
    // Builds on the speed still left, so repeated drags in one direction gather pace up to
    // speedLimit.
    mDampStartSpeed = mSpeed + input;
    damping =
        std::max(damping, dampCurve.At(Time::Delta() / dampDuration));  // or a drag's first move is lost
  }
  mSpeed = mDampStartSpeed * damping;
  const float wayLeft = mSpeed.y > 0 ? kHighest - height : height - kLowest;
  // Rising at 3.6 leaves 0.4 of the 0.8 metres for braking, so the default curve halves the upward
  // speed.
  mSpeed.y *= limitDampCurve.At(1 - wayLeft / kBrakingWay);
  mSpeed = glm::clamp(mSpeed, -speedLimit, speedLimit);
}

// To that corner of it which is nearer.
void GarageCamBehaviour::TurnToRear(Vector3 from) {
  constexpr float kCorner = 155, kThere = 1, kFastest = 110;  // degrees, and in a second
  bool& turns = GarageCameraManager::Instance()->TurnsToRear;
  const float around = std::atan2(from.x, from.z) / kDegrees;
  // The target takes the sign of the present angle: from 100 degrees 55 are left to 155, and from
  // -170 there are 15 to -155.
  const float left = std::copysign(kCorner, around) - around;
  // Once within a degree, this clears the manager's own flag, and the turn is over until somebody
  // sets it again.
  turns &= std::abs(left) > kThere;
  if (!turns) return;
  // Twice the angle left, so it runs at 110 until 55 degrees remain and then slows down. Setting
  // the start speed as well lets Accelerate carry on from here.
  mSpeed = mDampStartSpeed = {Clamp(left * 2, -kFastest, kFastest), 0};
  mDampStartTime = Time::Now();
}

// The camera turns with its way round the car, so it keeps what it was looking at.
void GarageCamBehaviour::Circle(CameraState& state) const {
  // Only the direction is kept; the distance is set anew below, so a car of another length takes
  // effect at once.
  const Vector3 centre = lookAt->Position(), from = glm::normalize(state.position - centre);
  const float distance = GetIdealDistanceFromCar();
  const Vector2 step = mSpeed * (Time::Delta() * kDegrees);
  const auto riseTo = [&](float height) {
    // Turns a height into an angle above the centre. The clamp keeps asin within its domain when a
    // height is out of reach.
    return std::asin(Clamp((height - centre.y) / distance, -1.0f, 1.0f));
  };
  const float rise = Clamp(std::asin(from.y) + step.y, riseTo(kLowest), riseTo(kHighest));
  const float around = std::atan2(from.x, from.z) + step.x;
  const Vector3 to{std::sin(around) * std::cos(rise), std::sin(rise), std::cos(around) * std::cos(rise)};
  state.position = centre + to * distance;
  state.rotation = LookRotation(-to) * glm::inverse(LookRotation(-from)) * state.rotation;
}

void GarageCamBehaviour::Shake(CameraState& state) {
  float& shake = GarageCameraManager::Instance()->CameraShake;
  // The time left lives in the manager, so a shake goes on across a change between the circling
  // shot and the upgrade pose.
  shake = std::max(shake - Time::Delta(), 0.0f);
  if (shake > 0) state.rotation *= FromEuler(Vector3(Swing(40), Swing(60), 0) * (0.2f * shake));
}

void GarageCamDefaultPos::OnActivate() {
  if (!Camera::Main()) return;
  // The direction from the car to the present camera, which keeps the shot on the side the player
  // was looking from.
  const Vector3 car = carPlacement->Position(),
                side = glm::normalize(Camera::Main()->Owner()->Position() - car);
  Owner()->SetPosition(car + side * GarageCamBehaviour::GetIdealDistanceFromCar());
  Owner()->LookAt(AtHeightOfBody(*lookAt));
}

void GarageCamDefaultPos::OnUpdate(CameraState& state) {
  state.position = Owner()->Position();
  state.rotation = Owner()->Rotation();
  state.fov = fieldOfView;
}

void GarageCameraFade::OnUpdate(CameraState& state) {
  if (!GarageCameraManager::Instance()->IsCurrentlySwiping()) CameraFade::OnUpdate(state);
}
