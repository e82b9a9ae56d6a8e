// The bracket around the selected item of a carousel.
#pragma once

#include "engine/object/component.h"

class Buckle : public Component {
 public:
  void SetWidth(float /*itemWidth*/) {}
};
