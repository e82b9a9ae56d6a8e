/*
 * Scales a lamp's glare for each camera that draws it. UpdateToCamera finds the size from the
 * angle, while Fade moves Size towards what Visible says, once a frame. In its turn Fade also asks
 * IsHidden for a new Visible. A CarLightFlareData only adds the flare and removes itself.
 */
#include "visuals/effects/car_light_flare.h"

#include <algorithm>

#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/renderer.h"
#include "engine/object/time.h"

COMPONENT(CarLightFlare)
COMPONENT(CarLightFlareData)

void CarLightFlareData::OnCreate() {
  Add<CarLightFlare>();
  Destroy(this);
}

void CarLightFlare::OnCreate() {
  mColliderUpdateIndex = GlobalColliderUpdateIndex++ & ColliderUpdateMask;
  mOriginalScale = Owner()->LocalScale().x;
  mForwardInCar = Owner()->LocalRotation() * Vector3(0, 0, 1);
  Vanish();
}

void CarLightFlare::AddColliders(const std::vector<Ref<Collider>>& colliders) {
  for (const Ref<Collider>& collider : colliders)
    if (collider) mColliders.push_back(collider);
}

void CarLightFlare::ClearColliders() {
  Vanish();
  mColliders.clear();
}

void CarLightFlare::ResetToFullSize() {
  Size = 1;
  // The next Fade keeps this Visible instead of testing it, so the flare starts at full size.
  Visible = mSkipNextRaycast = true;
}

void CarLightFlare::Vanish() {
  Size = 0;
  Owner()->SetLocalScale(0);
}

void CarLightFlare::OnDraw(Camera& camera) {
  if (camera.SeesLayer(Owner()->Layer()) && (!RequiresCollider || !mColliders.empty()))
    UpdateToCamera(camera);
}

void CarLightFlare::UpdateToCamera(const Camera& camera) {
  const SceneObject* car = Owner()->Parent();
  const Vector3 forward = car ? car->Rotation() * mForwardInCar : mForwardInCar;
  const Vector3 way = camera.Owner()->Position() - Owner()->Position();
  // The lower limit avoids a division by zero when the camera is exactly at the lamp.
  const Vector3 toCamera = way / std::max(glm::length(way), 1e-6f);
  // With the limit at 80, a cosine of 0.5 gives 0.4375, and the cube below leaves about 92 percent
  // of the size.
  const float offAxis = 1 - glm::dot(forward, toCamera) * 90 / AngleLimit;
  if (offAxis >= 1) {
    Visible = false;
    Vanish();
    return;
  }

  // Several cameras may draw the flare in one frame, but it must fade only once.
  if (std::exchange(mFrame, Time::FrameCount()) != Time::FrameCount()) Fade(way);
  Owner()->SetLocalScale((1 - offAxis * offAxis * offAxis) * Size * mOriginalScale);
  if (Size > 0) Owner()->LookAt(camera.Owner()->Position());
}

void CarLightFlare::Fade(Vector3 toCamera) {
  const bool hasTurn = static_cast<int>(Time::FrameCount() & ColliderUpdateMask) == mColliderUpdateIndex;
  if (!std::exchange(mSkipNextRaycast, false) && hasTurn) Visible = !IsHidden(toCamera);
  Size = MoveTowards(Size, Visible ? 1.0f : 0.0f, 8 * Time::Delta());
}

// What stands behind the camera hides nothing.
bool CarLightFlare::IsHidden(Vector3 toCamera) const {
  const Ray ray{Owner()->Position(), glm::normalize(toCamera)};
  const float farthest = std::min(glm::length(toCamera), 30.0f);
  return std::ranges::any_of(
      mColliders, [&](const Ref<Collider>& collider) { return collider && collider->Hit(ray, farthest); });
}
