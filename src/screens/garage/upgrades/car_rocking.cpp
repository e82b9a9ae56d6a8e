/*
 * Rolls the body of the garage's car in a swing that dies away. Start sets the length, and Update
 * counts it down and lays the present roll on a freshly reset body, so that the rolls of
 * successive frames don't add up.
 */
#include "screens/garage/upgrades/car_rocking.h"

#include "engine/base/random.h"
#include "engine/object/time.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "visuals/car/car_visuals.h"

void CarRocking::Start(int halfSwings, float cameraShake) {
  GarageCameraManager::Instance()->CameraShake = cameraShake;
  // Whole half swings start and end at a sine of zero: 4 give about 12.57 radians, or 2.5 seconds
  // at 5 a second.
  mLeft = mLength = static_cast<float>(halfSwings) * kPi;
  mDirection = GameRandom().Range(0, 2) == 0 ? -1 : 1;
}

void CarRocking::Update() {
  constexpr float kRadiansInASecond = 5, kMostDegrees = 2;
  // Also keeps the division by mLength from running before the first Start.
  if (mLeft == 0) return;
  mLeft = MoveTowards(mLeft, 0, kRadiansInASecond * Time::Delta());
  const Ref garage = SceneManagerGarage::IfThere();
  const Ref<CarVisuals> car = garage ? garage->currentCarVisuals : nullptr;
  if (!car || !car->BodyNode()) return;
  car->ResetBodyTransform();
  const Quaternion roll = FromEuler({0, 0, kMostDegrees * mDirection * std::sin(mLeft) * mLeft / mLength});
  SceneObject& body = *car->BodyNode();
  body.SetLocalPosition(roll * body.LocalPosition());
  body.SetLocalRotation(roll * body.LocalRotation());
}
