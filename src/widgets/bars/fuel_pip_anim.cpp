/*
 * Drives one falling pip: Play starts its clip, OnFrame times the fall, and once the clip has
 * stopped the pip destroys its own object.
 */
#include "widgets/bars/fuel_pip_anim.h"

#include "engine/draw/clips/animation.h"
#include "engine/object/time.h"

COMPONENT(FuelPipAnim)

void FuelPipAnim::Prepare(Vector3 localPosition) {
  Owner()->SetLocalPosition(localPosition);
  SelfAnim->Stop();
}

void FuelPipAnim::Play() {
  SelfAnim->Play();
  mIsFalling = true;
  mHasTriggered = false;
}

bool FuelPipAnim::CanTriggerNext() {
  constexpr float kLead = 0.06f;
  // Asking before 0.06 seconds leaves the flag alone; the first later call sets it.
  return mTimeAnimating >= kLead && !std::exchange(mHasTriggered, true);
}

void FuelPipAnim::Deactivate() {
  SelfAnim->Stop();
  mHasTriggered = true;
  Owner()->SetActive(false);
}

void FuelPipAnim::OnFrame() {
  if (!mIsFalling) return;
  mTimeAnimating += Time::Delta();
  if (!SelfAnim->IsPlaying()) Destroy(Owner());
}
