/*
 * Animates two signs of loading by timer: a row of dots and an icon that turns in steps.
 */
#include "widgets/loading/loading_signs.h"

#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"

COMPONENT(LoadingDots)
COMPONENT(LoadingIconRotator)

void LoadingDots::OnFrame() {
  mTimer -= Time::Delta();
  if (mTimer > 0) return;
  // Adding instead of setting carries over the time by which the step was late.
  mTimer += 0.6f;
  // Cycles through none, one and two dots.
  mDots = (mDots + 1) % 3;
  Get<TextSprite>()->Text.assign(mDots, '.');
}

void LoadingIconRotator::OnFrame() {
  const auto steps = static_cast<float>(chunks);
  mTimer += Time::Delta();
  if (mTimer >= time / steps) {
    mTimer = 0;
    mChunk = (mChunk - 1) % chunks;
  }
  Owner()->SetLocalEuler({0, 0, static_cast<float>(mChunk) * 360 / steps});
}
