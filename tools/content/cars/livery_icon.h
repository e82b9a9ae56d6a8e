// A small picture of a car in one of its liveries, seen from above its front corner.
#pragma once

#include <span>

#include "content/cars/car_model.h"
#include "engine/draw/pictures/image.h"

struct LiveryStamp {
  Matrix4 CarToPicture;  // -1 to 1 across it, and 0 to 1 in depth
  Image Picture;
  bool IsSymmetric;
};

Image MakeLiveryIcon(const CarModel& car, std::span<const LiveryStamp> stamps);
