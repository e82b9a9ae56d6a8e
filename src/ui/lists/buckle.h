// The bracket around the selected item of a carousel.
#pragma once

#include "engine/object/component.h"

class Sprite;

class Buckle : public Component {
 public:
  void SetWidth(float itemWidth);

 private:
  Ref<Sprite> topLeft, topRight, topArrow, left, right, bottom;

  FIELDS(Component, topLeft, topRight, topArrow, left, right, bottom)
};
