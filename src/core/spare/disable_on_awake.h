// Switches its object off as soon as it is made: for parts of a template that are shown later.
// Would be used by a template with such a part.
#pragma once

#include "engine/object/component.h"

class DisableOnAwake : public Component {
 private:
  void OnCreate() override;
};
