// A shape that rays can hit, for what stands in the way of a light or lies under a finger.
#pragma once

#include <optional>

#include "engine/base/maths.h"
#include "engine/draw/mesh.h"
#include "engine/object/component.h"

ENUM(ColliderShape, Box, Sphere, Mesh)

struct RayHit {
  Vector3 Point{0}, Normal{0};
  float Distance = 0;
};

class Collider : public Component {
 public:
  // Also while it is switched off or its object inactive. Nothing when the ray starts inside.
  std::optional<RayHit> Hit(const Ray& ray, float farthest = 1e30f) const;
  Bounds WorldBounds() const;

  ColliderShape Shape = ColliderShape::Box;
  Vector3 Centre{0}, Size{1, 1, 1};  // in the object's space; a sphere's diameter is the largest of the three
  Asset<Mesh> Surface;               // of the object's own mesh renderer when empty

 private:
  const MeshData* Triangles() const;

  FIELDS(Component, Shape, Centre, Size, Surface)
};
