/*
 * Converts between pixels and UI units, and rounds sizes to a grid by scaling them up, rounding
 * and scaling back.
 */
#include "ui/cameras/resolution_manager.h"

#include "engine/base/maths.h"

float ResolutionManager::PixelSizeToWorldSpaceSize(int pixels) {
  return static_cast<float>(pixels) / PixelDensity;
}
int ResolutionManager::WorldSpaceSizeToPixelSize(float size) {
  return TruncateToInt(PixelDensity * size);
}
float ResolutionManager::RoundToDensity(float size, float density) {
  // At density 200, 0.123 becomes 24.6, then 25, and returns 0.125.
  return Round(size * density) / density;
}
float ResolutionManager::RoundToPixelSize(float size) {
  return RoundToDensity(size, PixelDensity);
}
float ResolutionManager::RoundToPixelMultiple(float size, int multiple) {
  // For multiples of 4 the density is 50: 0.123 gives 6 / 50 = 0.12, which is 24 pixels.
  return RoundToDensity(size, PixelDensity / static_cast<float>(multiple));
}
float ResolutionManager::RoundToPointSize(float size) {
  return RoundToPixelSize(size);
}
float ResolutionManager::RoundToPointMultiple(float size, int multiple) {
  return RoundToPixelMultiple(size, multiple);
}
