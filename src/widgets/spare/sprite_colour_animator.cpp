/*
 * Tints two sets of pieces along a curve while mTime is not negative.
 */
#include "widgets/spare/sprite_colour_animator.h"

#include "engine/kit/ui_piece.h"
#include "engine/object/time.h"

COMPONENT(SpriteColourAnimator)

void SpriteColourAnimator::StartColourAnimation() {
  mTime = 0;
  UpdateColours(0);
}

void SpriteColourAnimator::ResetColourAnimation() {
  mTime = -1;
  UpdateColours(0);
}

void SpriteColourAnimator::UpdateColours(float posOnAnimCurve) {
  const Colour colour = Lerp(StartColour, EndColour, Clamp01(AnimCurve.At(Clamp01(posOnAnimCurve))));
  for (const auto* pieces : {&SpritesToColour, &TextSpritesToColour})
    for (UiPiece* piece : *pieces)
      if (piece) piece->Tint = colour;
}

void SpriteColourAnimator::OnFrame() {
  if (mTime < 0) return;
  // A length of zero goes to the end of the curve at once and is never divided by.
  UpdateColours(LengthInSeconds > 0 ? mTime / LengthInSeconds : 1);
  // Added after the tinting, so the first frame shows position 0.
  mTime += Time::Delta();
  if (mTime >= LengthInSeconds) mTime = -1;
}
