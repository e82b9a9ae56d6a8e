// The paints of one car, from car_paints.json, as its template lists them: its own first, flip paints last.
#pragma once

#include "content/cars/car_shape.h"
#include "content/kind.h"

JsonList ReadPaints(Item& item, const CarShape& shape);
