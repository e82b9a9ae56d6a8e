// Makes a car out of its numbers: body, glass, wheels, lamps and what can be seen inside.
#pragma once

#include "content/cars/car_skin.h"

struct CarModel {
  struct Wheel {
    MeshData Tyre, Rim, Dish, Calliper;  // their outside faces +x
    Vector3 Place{0};                    // of the right one
  };
  struct Spot {
    Vector3 Place{0}, Normal{0, 0, 1};
  };

  MeshData Body, Glass, Details, Lamps, Interior;
  Wheel Front, Rear;
  Spot Plate, ForSale;
  Vector3 HeadLamp{0}, TailLamp{0};  // middles of the right ones, a little outside
  Vector3 Exhaust{0};                // between the ends of the right pipes; 0 without any at the tail
};

CarModel MakeCar(CarSkin skin, CarDetail detail);
