// What a car's file says under "Body". Numbers that it leaves out come from a style of car_styles.json, fitted to
// the size in its record:
//
//   "Body": { "Style": "Muscle", "NoseHeight": 0.8, "Front": "Shark" }
//
// A car that starts from another one has that one's body, and says only what differs.
#pragma once

#include "content/cars/car_shape.h"
#include "content/kind.h"

CarShape ReadCarShape(Item& item);
