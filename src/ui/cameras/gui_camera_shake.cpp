/*
 * Moves the camera like a weight on a spring that is pushed in random directions. Fixed steps work
 * out the offset and add it, scaled by the curve, to the shared resting position; each frame then
 * rounds to whole pixels or removes a finished shake. SetCurve must follow at once on adding one,
 * since with a length of 0 the next frame ends it.
 */
#include "ui/cameras/gui_camera_shake.h"

#include <algorithm>

#include "core/scene/scene_object_helper.h"
#include "engine/base/random.h"
#include "engine/object/time.h"

COMPONENT(GUICameraShake)

namespace {

// Where a camera stands when nothing shakes it, for as long as anything does. Overlapping shakes share it, so the last
// one leaves the camera where the first one found it.
struct Rest {
  Ref<SceneObject> Camera;
  Vector3 Position;
  int Shakes;
};
std::vector<Rest> gRests;

Rest& RestOf(SceneObject* camera) {
  std::erase_if(gRests, [](const Rest& rest) { return !rest.Camera; });
  for (Rest& rest : gRests)
    if (rest.Camera == camera) return rest;
  gRests.push_back({camera, camera->Position(), 0});
  return gRests.back();
}

}  // namespace

void GUICameraShake::OnCreate() {
  ++RestOf(Owner()).Shakes;
}

void GUICameraShake::OnDestroy() {
  if (Owner()->IsDestroyed()) return;
  Rest& rest = RestOf(Owner());
  if (--rest.Shakes > 0) return;
  Owner()->SetPosition(rest.Position);
  // Retires the entry, so that the next shake notes the camera's position afresh.
  rest.Camera = nullptr;
}

void GUICameraShake::SetCurve(Curve curve) {
  mStrength = std::move(curve);
  mDuration = mStrength.LastTime();
  mStart = Time::Now();
}

bool GUICameraShake::IsShakeOver() const {
  return static_cast<double>(mDuration) <= Time::Now() - mStart;
}
void GUICameraShake::ShakeOver() {
  DestroyNow(this);
}

void GUICameraShake::Push() {
  const Vector3 way(GameRandom().Range(0.0f, 1.0f) - 0.5f, GameRandom().Range(0.0f, 1.0f) - 0.5f, 0);
  if (glm::length(way) > 0) mVelocity += glm::normalize(way) * PushForce;
}

void GUICameraShake::OnFrame() {
  if (IsShakeOver())
    ShakeOver();
  else
    SceneObjectHelper::MakeLocalPositionPixelPerfect(Owner());
}

void GUICameraShake::OnFixedStep() {
  if (IsShakeOver()) return;
  const float step = Time::FixedDelta();
  mSinceLastPush += step;
  // At most one push a step: the starting 1 is worked off by one interval at a time, so the first
  // steps push in a row.
  if (mSinceLastPush > TimeBetweenPushes) {
    mSinceLastPush -= TimeBetweenPushes;
    Push();
  }
  // The constant is negative and pulls back. Changing the speed before the offset keeps the spring
  // steadier than the other order.
  mVelocity += HookeConstant * mOffset * step;
  mOffset += mVelocity * step;
  const float strength = mStrength.At(static_cast<float>(Time::Now() - mStart));
  Owner()->SetPosition(RestOf(Owner()).Position +
                       (Owner()->Right() * mOffset.x + Owner()->Up() * mOffset.y) * strength);
  mVelocity *= Drag;
}
