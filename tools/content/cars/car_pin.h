// A car from the side, for the head of a pin on the map.
#pragma once

#include "content/cars/car_model.h"
#include "engine/draw/pictures/image.h"

Image MakeCarPin(const CarModel& car);
