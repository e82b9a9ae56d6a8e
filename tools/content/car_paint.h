// The picture of a body before it is painted. Red and green tell two-tone paint apart, blue is how the paint
// weathers, and alpha how much light reaches a place: gaps between panels are dark in it.
#pragma once

#include "content/car_skin.h"
#include "engine/draw/image.h"

Image MakeCarPaint(const CarSkin& skin, const Shell::Piece& painted, int size);
