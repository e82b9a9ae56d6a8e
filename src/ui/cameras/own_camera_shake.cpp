/*
 * Holds at most one shake on the UI's camera, adding it on Start and destroying it along with its
 * holder.
 */
#include "ui/cameras/own_camera_shake.h"

#include "ui/cameras/gui_camera.h"
#include "ui/cameras/gui_camera_shake.h"

OwnCameraShake::~OwnCameraShake() {
  if (mShake) Destroy(mShake.Get());
}

void OwnCameraShake::Start(const Curve& strength, float pushForce, float seconds, float timeBetweenPushes) {
  if (!mShake) mShake = GUICamera::Instance()->Add<GUICameraShake>();
  mShake->SetCurve(strength);
  mShake->PushForce = pushForce;
  mShake->TimeBetweenPushes = timeBetweenPushes;
  // Comes after SetCurve, which would set the length back to the curve's.
  if (seconds > 0) mShake->SetShakingDuration(seconds);
}

void OwnCameraShake::End() {
  if (mShake) mShake->ShakeOver();
}

bool OwnCameraShake::IsRunning() const {
  return mShake != nullptr;
}
