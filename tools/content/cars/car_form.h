// How a car's numbers bend the two hulls of which it is made.
#pragma once

#include "content/cars/car_hull.h"
#include "content/cars/car_shape.h"

HullForm BodyForm(const CarShape& shape);
HullForm CabinForm(const CarShape& shape, const HullForm& body);
