#include "ui/timelines/anim_variables.h"

#include "engine/kit/sprite.h"

COMPONENT(VariableTransformPosition)
COMPONENT(VariableTransformScale)
COMPONENT(VariableSpriteRootAlpha)
COMPONENT(VariableShaderFloat)
COMPONENT(VariableShaderColor)

// ---- The target's place

void VariableTransformScale::SetValue(SceneObject& target, Vector3 value) {
  target.SetActive(true);
  target.SetLocalScale(value);
}

// ---- Sprites, texts and buttons

void VariableSpriteRootAlpha::SetValue(SceneObject& target, float alpha) {
  target.Get<UiPiece>()->Tint.A = alpha;
}

// ---- Materials

void VariableShaderFloat::SetValue(SceneObject& target, float value) {
  target.Get<Renderer>()->SharedMaterial()->SetFloat(Parameter, value);
}

void VariableShaderColor::SetValue(SceneObject& target, Colour value) {
  target.Get<Renderer>()->SharedMaterial()->SetColour(Parameter, value);
}
