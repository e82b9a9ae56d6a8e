#include "ui/timelines/anim_parameter.h"

#include "ui/timelines/anim_element.h"

COMPONENT(AnimParameter)
COMPONENT(ParameterisedTarget)

void ParameterisedTarget::SetValue(const std::string& value) {
  for (const Ref<AnimElement>& element : Elements) element->TargetName = value;
}
