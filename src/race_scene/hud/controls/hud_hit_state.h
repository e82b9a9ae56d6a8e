// How a button of the HUD looks while it, or its key, is held: moved, smaller, or with another picture. While this is
// switched off the button looks out of use.
#pragma once

#include "engine/object/component.h"

class Button;

class HUDHitState : public Component {
 private:
  void OnCreate() override;
  void OnEnable() override { ShowInUse(true); }
  void OnDisable() override;
  void OnLateFrame() override;
  bool IsPressed() const;
  void ShowHit(bool isHit);
  void ShowInUse(bool isInUse);

  Ref<Button> button;
  Ref<SceneObject> normal;
  Ref<SceneObject> hit;  // without one it never looks pressed, in whichever style
  bool MoveLeftWhenPressed = false, MoveRightWhenPressed = false, ScaleWhenPressed = false;

  Vector3 mNormalPosition{0}, mNormalScale{1};

  FIELDS(Component, button, normal, hit, MoveLeftWhenPressed, MoveRightWhenPressed, ScaleWhenPressed)
};
