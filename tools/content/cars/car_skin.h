// The right half of a car's skin, before anything is cut out of it. It lies in the lower half of the picture of
// the paint; the left half of the car is its mirror image in the upper.
#pragma once

#include <array>
#include <optional>

#include "content/cars/car_form.h"
#include "content/cars/shell.h"

// How many triangles a model may have.
enum class CarDetail { Fine, Coarse, Outline };

class CarSkin {
 public:
  using Corner = Shell::Corner;
  using View = std::function<Vector3(const Vector3&)>;  // to a place on a flat view, and how near it is there
  enum Patch { kWall, kTop, kCabin, kRoof };

  explicit CarSkin(const CarShape& shape);

  const CarShape& Shape;
  const Hull Body, Cabin;
  Shell Surface;

  Shell::Piece Triangles(Patch patch, CarDetail detail) const;
  // All of it with a hem, so that what is drawn with it into the picture reaches a little beyond each patch.
  // The x of Uv2 is the patch.
  MeshData Hemmed(CarDetail detail) const;

  // The nearest place of the body that is seen there.
  std::optional<Corner> Hit(const View& view, Vector2 place) const;
  Corner OnFlank(float z, float y) const;
  Corner OnTop(float x, float z) const;
  Corner OnEnd(bool front, float x, float y) const;
  // The height at a share between the lower and the upper edge of nose or tail.
  float EndHeight(bool front, float share) const;
  Vector2 TopUv(Vector3 place) const;

 private:
  const HullGrid& GridOf(int patch) const;
  uint32_t Index(int patch, int column, int row) const;
  Vector2 UvOf(int patch, int column, int row) const;

  std::array<uint32_t, 4> mFirst{};
  Shell::Piece mBody;
};
