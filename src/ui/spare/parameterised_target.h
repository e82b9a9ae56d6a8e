// Names the target of an element by a parameter of the timeline.
// Would be used by a timeline whose target is chosen when it plays.
#pragma once

#include "engine/object/component.h"
#include "ui/timelines/anim_parameter.h"

class ParameterisedTarget : public AnimParameter {
 public:
  void SetValue(const std::string& value) override;
  std::vector<Ref<AnimElement>> Elements;

  FIELDS(AnimParameter, Elements)
};
