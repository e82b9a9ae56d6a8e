/*
 * Switches on the one of three sprites that matches and tints it; the other two go off and keep
 * their tint.
 */
#include "widgets/spare/sports_swatch.h"

#include "engine/kit/sprite.h"

COMPONENT(SportsSwatch)

void SportsSwatch::SetupSwatch(SportsSwatchType swatch, Colour colour) {
  using enum SportsSwatchType;
  for (const auto& [type, sprite] :
       {std::pair(TOP, TopSwatch), std::pair(MIDDLE, MiddleSwatch), std::pair(BOTTOM, BottomSwatch)}) {
    sprite->Owner()->SetActive(type == swatch);
    if (type == swatch) sprite->Tint = colour;
  }
}
