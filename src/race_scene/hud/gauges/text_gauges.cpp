/*
 * Writes the race time into its text when it has changed, and tells a gradient material where its
 * text lies, in halves of the screen's height.
 */
#include "race_scene/hud/gauges/text_gauges.h"

#include "engine/kit/screen_anchor.h"
#include "engine/kit/text_sprite.h"
#include "texts/number_format.h"

COMPONENT(RaceTime)
COMPONENT(RaceProgressTextGradient)

void RaceTime::Reset() {
  currentTime = 0;
  // Shows the zero at once. mShown starts empty, so the first call writes the text even for a time
  // of 0.
  OnLateFrame();
}

void RaceTime::OnLateFrame() {
  if (std::exchange(mShown, currentTime) != currentTime)
    Get<TextSprite>()->Text = NumberFormat::TwoDP(currentTime);
}

void RaceProgressTextGradient::OnLateFrame() {
  const Ref<TextSprite> text = Get<TextSprite>();
  const float halfHeight = ScreenSizeInUnits().y / 2, y = Owner()->Position().y;
  text->OwnMaterial()->SetFloat("_Top", (y - text->CharacterSize) / halfHeight);
  text->OwnMaterial()->SetFloat("_Bottom", y / halfHeight);
}
