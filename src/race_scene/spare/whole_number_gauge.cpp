/*
 * Writes Value into the object's text, only when it differs from what was last shown.
 */
#include "race_scene/spare/whole_number_gauge.h"

#include "engine/kit/text_sprite.h"

COMPONENT(WholeNumberGauge)
COMPONENT(Speedo)
COMPONENT(GearDisplay)

void WholeNumberGauge::Reset() {
  Value = 0;
  // With nothing remembered, the next frame writes the text even if it was 0 before.
  mShown.reset();
}

void WholeNumberGauge::OnFrame() {
  if (std::exchange(mShown, Value) != Value) Get<TextSprite>()->Text = std::to_string(Value);
}
