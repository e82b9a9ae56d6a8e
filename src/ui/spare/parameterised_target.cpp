/*
 * Writes the parameter's value into TargetName of the listed elements, so one parameter can
 * redirect several.
 */
#include "ui/spare/parameterised_target.h"

#include "ui/timelines/anim_element.h"

COMPONENT(ParameterisedTarget)

void ParameterisedTarget::SetValue(const std::string& value) {
  for (const Ref<AnimElement>& element : Elements) element->TargetName = value;
}
