// From the screen's pixels to UI units, and sizes that are whole numbers of pixels. The screen is 720 pixels high
// whatever the window, so a unit is always 200 of them; a point is one of them, too.
#pragma once

#include "engine/kit/ui_piece.h"

namespace ResolutionManager {

constexpr float PixelDensity = kPixelsPerUnit;

float PixelSizeToWorldSpaceSize(int pixels);
int WorldSpaceSizeToPixelSize(float size);  // towards zero
float RoundToDensity(float size, float density);
float RoundToPixelSize(float size);
float RoundToPixelMultiple(float size, int multiple);
float RoundToPointSize(float size);
float RoundToPointMultiple(float size, int multiple);

}  // namespace ResolutionManager
