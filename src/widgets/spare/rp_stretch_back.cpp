/*
 * Stretches a backing of three pieces leftwards to fit its text, with a glow as wide as all three.
 */
#include "widgets/spare/rp_stretch_back.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/number_format.h"

COMPONENT(RPStretchBack)

using namespace SceneObjectHelper;

void RPStretchBack::SetValue(int value) {
  SetValue(NumberFormat::Thousands(value));
}

void RPStretchBack::SetValue(const std::string& text) {
  TextValue->Text = text;
  // Measured after the text is set. A text 1.0 wide with a LeftDrawOver of 0.2 leaves 0.8 for the
  // centre; a very short one gives 0, not less.
  const float width = To2DP(std::max(0.0f, TextValue->Width() - LeftDrawOver));
  CenterElem->SetWidth(width);
  SetLocalX(LeftElem->Owner(), -width);
  SetLocalX(GlowSprite->Owner(), TextValue->Owner()->LocalPosition().x - TextValue->Width() / 2);
  GlowSprite->SetWidth(To2DP(LeftElem->Width() + width + RightElem->Width()));
}
