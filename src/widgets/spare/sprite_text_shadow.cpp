/*
 * Passes a change to the object's own text and to the texts on its direct children; those further
 * down are not reached.
 */
#include "widgets/spare/sprite_text_shadow.h"

COMPONENT(SpriteTextShadow)

void SpriteTextShadow::Apply(const std::function<void(TextSprite&)>& action) const {
  action(*Main());
  for (SceneObject* child : Owner()->Children())
    if (const Ref shadow = child->Get<TextSprite>()) action(*shadow);
}

void SpriteTextShadow::SetText(const std::string& text) const {
  Apply([&](TextSprite& each) { each.Text = text; });
}
void SpriteTextShadow::SetAnchor(AnchorPoint anchor) const {
  Apply([&](TextSprite& each) { each.Anchor = anchor; });
}

// The order of the children decides which is first. Without one the result is a Missing reference.
Ref<TextSprite> SpriteTextShadow::FirstShadow() const {
  for (SceneObject* child : Owner()->Children())
    if (const Ref shadow = child->Get<TextSprite>()) return shadow;
  return Ref<TextSprite>::Missing("shadow");
}
