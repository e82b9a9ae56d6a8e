// One spot of a lens flare: a cell of the flare's picture, at its place along the flare's line.
#pragma once

#include "engine/object/component.h"

class FlareElement : public Component {
 public:
  CLASS_ENUM(ElementNumber, Large, Medium1, Medium2, Small1, Small2, Small3, Small4, Small5, Small6, Small7,
             Small8)

  void PlaceOn(Vector2 line, bool alongXOnly);

  ElementNumber ElementChosen = ElementNumber::Large;
  float ElementPosition = 0;  // in lengths of the line, from the light
  float ElementSize = 1;      // in UI units
  Vector2 PictureSize{256, 512};
  float LineMinRange = -1, LineMaxRange = 1;
  float yAxisPosition = 0;  // as it was laid out

 private:
  void OnStart() override;
  Rect Cell() const;

  FIELDS(Component, ElementChosen, ElementPosition, ElementSize, PictureSize, LineMinRange, LineMaxRange)
};
