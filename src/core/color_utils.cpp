/*
 * Converts colours to and from eight-digit text, greys them, and picks list entries by how far
 * they lie from a given colour. Both pickers compare through Rgb, which drops the alpha. Nothing
 * is kept between calls, but the random pick draws from the shared GameRandom.
 */
#include "core/color_utils.h"

#include <charconv>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"

namespace {

Vector3 Rgb(const Colour& colour) {
  return {colour.R, colour.G, colour.B};
}

}  // namespace

Colour ColorUtils::SkarnColourFromString(std::string_view colourString) {
  unsigned bits = 0;
  const char* end = colourString.data() + colourString.size();
  // from_chars also accepts shorter text and stops at the first character that isn't a digit, so
  // both the length and the end are tested. Eight digits just fill 32 bits.
  if (colourString.size() != 8 || std::from_chars(colourString.data(), end, bits, 16).ptr != end) {
    LogError("Can't convert {0} to skarn colour", colourString);
    return Colours::White;
  }
  // FF8000C0 gives blue 255 from shift 24, green 128 from 16, red 0 from 8 and alpha 192 from 0.
  const auto byte = [bits](int shift) { return static_cast<int>(bits >> shift & 255); };
  return Colour::FromBytes(byte(8), byte(16), byte(24), byte(0));
}

std::string ColorUtils::HexStringFromSkarnColour(const Colour& colour) {
  // Clamped so that each part fits two digits; 0.5 becomes 127.5, cut to 127, which is 7F.
  const auto byte = [](float part) { return TruncateToInt(Clamp01(part) * 255); };
  return Format("{0:X2}{1:X2}{2:X2}{3:X2}", byte(colour.B), byte(colour.G), byte(colour.R), byte(colour.A));
}

Colour ColorUtils::Desaturate(const Colour& color, float desaturation) {
  const float grey = glm::dot(Rgb(color), Vector3(0.299f, 0.587f, 0.114f));
  return Lerp(color, Colour(grey, grey, grey, color.A), desaturation);
}

int ColorUtils::FindNearestColorIndex(const std::vector<Colour>& from, const Colour& colorToMatch) {
  int nearest = -1;
  float least = 0;
  for (size_t i = 0; i < from.size(); ++i) {
    const Vector3 way = Rgb(from[i]) - Rgb(colorToMatch);
    const float distance = glm::dot(way, way);
    // The first entry is always taken, as nearest is still -1. On a tie the earlier entry stays.
    if (nearest >= 0 && !(distance < least)) continue;
    nearest = static_cast<int>(i);
    least = distance;
  }
  return nearest;
}

int ColorUtils::PickRandomFurthestColorIndex(const std::vector<Colour>& from, const Colour& colorToMatch) {
  std::vector<float> sums;
  float total = 0;
  // Running sums turn distances into shares of the draw: distances 1, 0 and 3 give 1, 1 and 4, so
  // a draw of 2.5 takes the third entry.
  for (const Colour& colour : from) sums.push_back(total += glm::distance(Rgb(colour), Rgb(colorToMatch)));
  const float drawn = GameRandom().Range(0.0f, total);
  for (size_t i = 0; i < sums.size(); ++i)
    if (sums[i] >= drawn) return static_cast<int>(i);
  return -1;
}
