// Colours as player cards write them, and the choice of paints that look alike or stand apart.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/colour.h"

class ColorUtils {
 public:
  // Eight hexadecimal digits in the order blue, green, red, alpha. Any other text is logged, and is white.
  static Colour SkarnColourFromString(std::string_view colourString);
  static std::string HexStringFromSkarnColour(const Colour& colour);

  // Towards its grey level: 0 is the colour itself, 1 is grey.
  static Colour Desaturate(const Colour& color, float desaturation);

  // Places in the list; -1 when it is empty. The alpha doesn't count.
  static int FindNearestColorIndex(const std::vector<Colour>& from, const Colour& colorToMatch);
  // The further a colour is from the given one, the likelier.
  static int PickRandomFurthestColorIndex(const std::vector<Colour>& from, const Colour& colorToMatch);

  // The same for a car's paint sets, or anything else that has a BaseColor.
  template <class ColorSet>
  static int PickNearestColorIndex(const std::vector<ColorSet>& from, const Colour& colorToMatch) {
    return FindNearestColorIndex(BaseColors(from), colorToMatch);
  }
  template <class ColorSet>
  static int PickRandomFurthestColorIndex(const std::vector<ColorSet>& from, const Colour& colorToMatch) {
    return PickRandomFurthestColorIndex(BaseColors(from), colorToMatch);
  }

 private:
  template <class ColorSet>
  static std::vector<Colour> BaseColors(const std::vector<ColorSet>& sets) {
    std::vector<Colour> colours;
    for (const ColorSet& set : sets) colours.push_back(set.BaseColor);
    return colours;
  }
};
