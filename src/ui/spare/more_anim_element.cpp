/*
 * Lets the variables of one element run on the target of another, by overriding the target for the
 * length of a call.
 */
#include "ui/spare/more_anim_element.h"

COMPONENT(ButtonElement)
COMPONENT(SpriteRootElement)
COMPONENT(SpriteTextElement)
COMPONENT(WindowPaneElement)
COMPONENT(ElementReuser)

void AnimElement::ResetVariablesWithOtherElement(AnimElement& other) {
  if (!other.GetTarget()) return;  // or they would fall back on this one's
  OverrideTarget(other.GetTarget());
  ResetVariables();
  // Without this, the element's own next update would still go to the other target.
  OverrideTarget(nullptr);
}

void AnimElement::UpdateVariablesWithOtherElement(AnimElement& other, bool overrideLength) {
  if (!other.GetTarget()) return;
  OverrideTarget(other.GetTarget());
  // The same choice of length as in ElementReuser::GetLength, so both agree on when it ends.
  DriveVariables(other, overrideLength ? other.Length : Length);
  OverrideTarget(nullptr);
}

void ElementReuser::RegisterVariable(AnimProgression*) {
  throw std::logic_error("Don't add variables to an \"ElementReuser\"");
}
