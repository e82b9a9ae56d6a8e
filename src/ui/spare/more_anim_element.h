// More kinds of targets for a timeline's elements, and an element that plays the variables of another one.
// Would be used by timelines in templates.
#pragma once

#include "ui/timelines/anim_element.h"

class ButtonElement : public ComponentElement {};
class SpriteRootElement : public ComponentElement {};
class SpriteTextElement : public ComponentElement {};
class WindowPaneElement : public ComponentElement {};

// Plays the variables of another element on a target of its own.
class ElementReuser : public AnimElement {
 public:
  float GetLength() const override { return OverrideLength ? Length : ElementToReuse->GetLength(); }
  void RegisterVariable(AnimProgression* variable) override;  // it has none: an error
  void ResetVariables() override { ElementToReuse->ResetVariablesWithOtherElement(*this); }
  void UpdateVariables() override { ElementToReuse->UpdateVariablesWithOtherElement(*this, OverrideLength); }

  Ref<AnimElement> ElementToReuse;
  bool OverrideLength = false;

  FIELDS(AnimElement, ElementToReuse, OverrideLength)
};
