// Makes a car out of its numbers: body, glass, wheels, lamps and what can be seen inside.
#pragma once

#include <string>
#include <vector>

#include "content/car_shape.h"
#include "engine/draw/image.h"
#include "engine/draw/mesh.h"

struct CarModel {
  // Surfaces that are no paint share one picture, pictures/Cars/Details.svg. Its lowest quarter holds
  // swatches, the others grilles, as CarGrille lists them, 1.2 metres wide.
  enum Swatch { kBlack, kGloss, kChrome, kDark, kSteel, kSwatches = 8 };
  static constexpr Vector2 SwatchUv(int swatch) {
    return {(static_cast<float>(swatch) + 0.5f) / static_cast<float>(kSwatches), 0.125f};
  }
  static Vector2 GrilleUv(CarGrille look, Vector2 fromInnerEnd) {
    const float row = static_cast<float>(look) + Clamp(fromInnerEnd.y / 0.3f, -0.49f, 0.49f);
    return {Clamp01(fromInnerEnd.x / 1.2f), 0.375f + 0.25f * row};
  }

  // x to the right, z forward; the ground below the middle between the axles is the origin.
  MeshData Body, Glass, Details, Lamps, Interior;
  Vector3 PlatePlace, HeadLamp, TailLamp;  // the lamps: middles of the right ones, a little outside
  MeshData FrontWheel, RearWheel, FrontRim, RearRim;  // their outside faces +x
  Vector3 FrontAxle, RearAxle;                        // places of the right wheels
  Image Paint;
};

// More steps make a finer surface: 3 for what is seen from near. Without a size there is no picture of the
// paint.
CarModel MakeCar(const CarShape& shape, int steps, int paintSize = 0);
