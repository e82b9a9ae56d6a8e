/*
 * Passes two animated values on to the flare's own methods, each only in a frame where it has
 * changed.
 */
#include "visuals/spare/simple_lens_flare.h"

COMPONENT(SimpleLensFlare)

void SimpleLensFlare::Startup() {
  FadeColorsMultiply(0);
  UpdateColors();
}

void SimpleLensFlare::OnFrame() {
  // The remembered values start at -1, so that a first value of 0 counts as a change too.
  if (std::exchange(mPrevOffset, AnimatedOffset) != AnimatedOffset) UpdateAnimation(AnimatedOffset);
  if (std::exchange(mPrevAlpha, AnimatedAlpha) == AnimatedAlpha) return;
  FadeColorsMultiply(AnimatedAlpha);
  UpdateColors();
}
