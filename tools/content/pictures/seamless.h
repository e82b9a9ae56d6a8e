// Noise that repeats without a seam. Drawings can ask for that ("stitchTiles"), but the library that draws them doesn't
// know how.
#pragma once

#include "engine/draw/pictures/image.h"

// Towards its edges the picture fades into its own middle, and stays as rough as it is elsewhere.
void JoinEdges(Image& image);
