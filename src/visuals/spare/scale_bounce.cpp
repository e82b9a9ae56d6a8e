/*
 * Scales the object along half a sine wave, so that it starts and ends at its initial size and is
 * largest halfway, 1.2 times with the default BounceScale.
 */
#include "visuals/spare/scale_bounce.h"

#include "engine/object/time.h"

COMPONENT(ScaleBounce)

void ScaleBounce::OnFrame() {
  if (mLeft == 0) return;
  mLeft = std::max(mLeft - Time::Delta() * BounceSpeed, 0.0f);
  Owner()->SetLocalScale(mInitialScale * (1 + BounceScale * std::sin(mLeft * kPi)));
}
