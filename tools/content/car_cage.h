// The coarse cage from which a car's skin grows: fourteen stations along the car, and lines that run from one
// to the next.
#pragma once

#include "content/car_shape.h"
#include "content/smooth_surface.h"

// Patches: the right half. Those of the left follow.
inline constexpr int kSide = 0, kTop = 1, kFront = 2, kRear = 3, kOtherHalf = 4;
// Stations: columns of side and top.
inline constexpr int kNose = 0, kNoseBack = 1, kFrontAxle = 2, kHood = 3, kCowl = 4, kPillar = 5, kHeader = 6,
                     kRoof = 7, kRoofEnd = 8, kGlass = 9, kDeck = 10, kBoot = 11, kTailBack = 12, kTail = 13,
                     kStations = 14;
// Lines: rows of the side, and columns of front and rear.
inline constexpr int kBottom = 0, kRocker = 1, kDoor = 2, kDoorTop = 3, kShoulder = 4, kBelt = 5, kRail = 6,
                     kLines = 7;

SmoothSurface MakeCarSurface(const CarShape& shape, int steps);
