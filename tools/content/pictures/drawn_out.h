// Pictures of what is passed at speed: a film's exposure would draw them out.
#pragma once

#include "engine/draw/pictures/image.h"

// Sideways, over so many pixels. A picture that repeats does so without a seam.
void DrawOut(Image& image, int pixels, bool repeats);
