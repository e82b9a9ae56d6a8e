/*
 * Scales its object along FlashCurve for a lifetime drawn at random in OnStart, then resets the
 * timer and deactivates the object for another flash.
 */
#include "visuals/effects/flash_bulb_flare.h"

#include "engine/base/random.h"
#include "engine/object/time.h"

COMPONENT(FlashBulbFlare)

void FlashBulbFlare::OnStart() {
  mActiveLifetime = lifetime + GameRandom().Value() * 0.05f;
  mActiveSize = size + 2 * GameRandom().Value();
}

void FlashBulbFlare::OnFrame() {
  mTimer += Time::Delta();
  Owner()->SetLocalScale(FlashCurve.At(mTimer / mActiveLifetime) * mActiveSize);
  if (mTimer <= mActiveLifetime) return;
  mTimer = 0;
  Owner()->SetActive(false);
}
