// The pictures of a body before it is painted.
#pragma once

#include "content/cars/car_skin.h"
#include "engine/draw/pictures/image.h"

// Red and green tell two-tone paint apart; where there is both, half green is a black roof and full green a
// white one. Blue is how the paint weathers, and alpha how much light reaches a place: gaps between panels are dark.
Image MakePaintMask(const CarSkin& skin);
// Red is how early a place rusts, green the grain of the rust.
Image MakeRustPicture(const CarSkin& skin);
