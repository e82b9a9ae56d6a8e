// What the elements of a timeline can change. The target must carry the component that a variable needs.
#pragma once

#include "ui/timelines/anim_progression.h"

// ---- The target's place under its parent

class VariableTransformPosition : public AnimVariableVector3 {
  void SetValue(SceneObject& target, Vector3 value) override { target.SetLocalPosition(value); }
};

// Activates the target.
class VariableTransformScale : public AnimVariableVector3 {
  void SetValue(SceneObject& target, Vector3 value) override;
};

// ---- Sprites, texts and buttons

class VariableSpriteRootAlpha : public AnimVariableFloat {
  void SetValue(SceneObject& target, float alpha) override;  // of its own tint
};
