// A patch of colour that shows at one of three heights.
// Would be used by a tile that shows the colour of a stripe.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;

ENUM(SportsSwatchType, TOP, MIDDLE, BOTTOM)

class SportsSwatch : public Component {
 public:
  void SetupSwatch(SportsSwatchType swatch, Colour colour);

  Ref<Sprite> TopSwatch, MiddleSwatch, BottomSwatch;

  FIELDS(Component, TopSwatch, MiddleSwatch, BottomSwatch)
};
