// More of what anim_parameter.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/object/component.h"
#include "ui/timelines/anim_parameter.h"

// The name of the object that some elements move.
class ParameterisedTarget : public AnimParameter {
 public:
  void SetValue(const std::string& value) override;
  std::vector<Ref<AnimElement>> Elements;

  FIELDS(AnimParameter, Elements)
};
