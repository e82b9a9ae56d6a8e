/*
 * Turns the icon by one step whenever its timer has run long enough.
 */
#include "widgets/loading/loading_icon_rotator.h"

#include "engine/object/time.h"

COMPONENT(LoadingIconRotator)

void LoadingIconRotator::OnFrame() {
  const auto steps = static_cast<float>(chunks);
  mTimer += Time::Delta();
  if (mTimer >= time / steps) {
    mTimer = 0;
    // With four chunks this runs 0, -1, -2, -3, 0.
    mChunk = (mChunk - 1) % chunks;
  }
  Owner()->SetLocalEuler({0, 0, static_cast<float>(mChunk) * 360 / steps});
}
