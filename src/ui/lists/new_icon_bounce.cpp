/*
 * Each frame sets the height anew from a timer and the badge's place, on top of a stored start
 * position, so errors don't add up.
 */
#include "ui/lists/new_icon_bounce.h"

#include <cmath>

#include "engine/object/time.h"
#include "handover/garage.h"

COMPONENT(NewIconBounce)

void NewIconBounce::SetDepth(float depth) {
  mStartPosition.z = depth;
  const Vector3 place = Owner()->LocalPosition();
  Owner()->SetLocalPosition(place.x, place.y, depth);
}

void NewIconBounce::OnFrame() {
  mTimer += Time::Delta();
  // At x = 0 the phase starts at 3, a second before a hop; 2 further right it runs 0.1 seconds
  // ahead.
  const float phase = std::fmod(mTimer + 0.05f * Owner()->Position().x + 3, 4.0f);
  float height = 0;
  if (!Ask::IsGarageZoomedIn()) {
    if (phase < BigBounceTime)
      height = std::sin(kPi * phase / BigBounceTime) * BigBounceSize;
    else if (phase < BigBounceTime + SmallBounceTime)
      height = std::sin(kPi * (phase - BigBounceTime) / SmallBounceTime) * SmallBounceSize;
  }
  Owner()->SetLocalPosition(mStartPosition + Vector3(0, height, 0));
}
