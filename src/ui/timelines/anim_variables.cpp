/*
 * Writes blended values to the target: its local scale, or the alpha of the tint on its UiPiece.
 */
#include "ui/timelines/anim_variables.h"
#include "engine/kit/ui_piece.h"

COMPONENT(VariableTransformPosition)
COMPONENT(VariableTransformScale)
COMPONENT(VariableSpriteRootAlpha)

// ---- The target's place

void VariableTransformScale::SetValue(SceneObject& target, Vector3 value) {
  // This happens with the idle value too, so resetting the element also activates its target.
  target.SetActive(true);
  target.SetLocalScale(value);
}

// ---- Sprites, texts and buttons

void VariableSpriteRootAlpha::SetValue(SceneObject& target, float alpha) {
  target.Get<UiPiece>()->Tint.A = alpha;
}
