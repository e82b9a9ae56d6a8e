/*
 * Takes a text through one, two and no dots, a step every 0.6 seconds.
 */
#include "widgets/spare/loading_dots.h"

#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"

COMPONENT(LoadingDots)

void LoadingDots::OnFrame() {
  mTimer -= Time::Delta();
  if (mTimer > 0) return;
  // Added rather than set, so a late frame doesn't slow the rhythm.
  mTimer += 0.6f;
  mDots = (mDots + 1) % 3;
  Get<TextSprite>()->Text.assign(mDots, '.');
}
