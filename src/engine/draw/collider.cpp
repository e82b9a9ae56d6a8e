/*
 * Finds where a ray first meets a box, a sphere or a mesh, and how far those shapes reach in the
 * world. Hit takes the ray into the object's space, lets one of the three helpers find a distance
 * and a normal there, and carries both back. The helpers count distance in lengths of the ray's
 * direction, which need not be 1, and leave the normal unnormalised.
 */
#include "engine/draw/collider.h"

#include "engine/draw/mesh_renderer.h"
#include "engine/draw/renderer_list.h"

COMPONENT(Collider)

namespace {

// Where the ray enters a box around the origin.
std::optional<float> HitBox(const Ray& ray, Vector3 half, Vector3& normal) {
  // The latest way in over the three axes and the earliest way out. From z = -5 along (0, 0, 1)
  // with half = 1, a is 4 and b is 6, so it enters at 4. For a box behind the ray both are
  // negative, and side stays -1.
  float enter = 0, leave = 1e30f;
  int side = -1;
  for (int axis = 0; axis < 3; ++axis) {
    const float start = ray.Origin[axis], step = ray.Direction[axis];
    if (step == 0.0f) {
      if (std::abs(start) > half[axis]) return std::nullopt;
      continue;
    }
    const float a = (-half[axis] - start) / step, b = (half[axis] - start) / step;
    if (std::min(a, b) > enter) {
      enter = std::min(a, b);
      side = axis;
    }
    leave = std::min(leave, std::max(a, b));
  }
  if (side < 0 || enter > leave) return std::nullopt;  // it starts inside, or passes by
  normal = Vector3(0);
  normal[side] = ray.Direction[side] > 0 ? -1.0f : 1.0f;
  return enter;
}

std::optional<float> HitSphere(const Ray& ray, float radius, Vector3& normal) {
  // Solves a*t*t + 2*b*t + c = 0. From z = -5 along (0, 0, 2) with radius 1, a = 4, b = -10, c =
  // 24 and inside = 4, so t = (10 - 2) / 4 = 2, which is z = -1. A zero direction makes b 0 and
  // returns before the division.
  const float a = glm::dot(ray.Direction, ray.Direction), b = glm::dot(ray.Origin, ray.Direction);
  const float c = glm::dot(ray.Origin, ray.Origin) - radius * radius;
  const float inside = b * b - a * c;
  if (c <= 0 || b >= 0 || inside < 0) return std::nullopt;
  const float distance = (-b - std::sqrt(inside)) / a;
  normal = ray.Origin + ray.Direction * distance;
  return distance;
}

std::optional<float> HitTriangles(const Ray& ray, const MeshData& mesh, Vector3& normal) {
  std::optional<float> nearest;
  for (const auto& part : mesh.Parts)
    for (size_t i = 0; i + 2 < part.size(); i += 3) {
      const Vector3& corner = mesh.Positions[part[i]];
      const Vector3 a = mesh.Positions[part[i + 1]] - corner, b = mesh.Positions[part[i + 2]] - corner;
      const Vector3 across = glm::cross(ray.Direction, b);
      // Positive when the ray runs against cross(a, b). u and v below are still multiplied by it,
      // which is why they are compared with facing and not with 1.
      const float facing = glm::dot(a, across);
      if (facing <= 0) continue;  // seen from behind, or along its edge
      const Vector3 from = ray.Origin - corner;
      const float u = glm::dot(from, across);
      const Vector3 up = glm::cross(from, a);
      const float v = glm::dot(ray.Direction, up), distance = glm::dot(b, up) / facing;
      if (u < 0 || v < 0 || u + v > facing || distance < 0 || (nearest && distance >= *nearest)) continue;
      nearest = distance;
      normal = glm::cross(a, b);
    }
  return nearest;
}

}  // namespace

const MeshData* Collider::Triangles() const {
  if (Surface) return &Surface->Data();
  const Ref<MeshRenderer> renderer = Get<MeshRenderer>();
  return renderer && renderer->Shape ? &renderer->Shape->Data() : nullptr;
}

std::optional<RayHit> Collider::Hit(const Ray& ray, float farthest) const {
  const Matrix4& place = Owner()->WorldMatrix();
  if (glm::determinant(glm::mat3(place)) == 0.0f) return std::nullopt;  // scaled to nothing
  const Matrix4 back = glm::inverse(place);
  // A mesh has its corners in the object's space already, so Centre doesn't move it.
  const Vector3 centre = Shape == ColliderShape::Mesh ? Vector3(0) : Centre;
  // The direction keeps its length, so that distances mean the same in both spaces.
  const Ray local{Vector3(back * Vector4(ray.Origin, 1)) - centre, glm::mat3(back) * ray.Direction};
  std::optional<float> distance;
  Vector3 normal(0, 1, 0);
  if (Shape == ColliderShape::Box)
    distance = HitBox(local, glm::abs(Size) * 0.5f, normal);
  else if (Shape == ColliderShape::Sphere)
    distance = HitSphere(local, std::max({Size.x, Size.y, Size.z}) * 0.5f, normal);
  else if (const MeshData* triangles = Triangles())
    distance = HitTriangles(local, *triangles, normal);
  if (!distance) return std::nullopt;
  // Back to units of the world: a distance of 2 along a direction of length 3 is 6, and that is
  // held against farthest.
  const float length = glm::length(ray.Direction);
  if (*distance * length > farthest) return std::nullopt;
  // The transposed inverse keeps the normal upright on its surface when the scale is uneven:
  // scaled by (2, 1, 1), (1, 1, 0) becomes (0.5, 1, 0) before it is normalised.
  return RayHit{ray.Origin + ray.Direction * *distance,
                glm::normalize(glm::transpose(glm::mat3(back)) * normal), *distance * length};
}

Bounds Collider::WorldBounds() const {
  Vector3 half = glm::abs(Size) * 0.5f;
  if (Shape == ColliderShape::Sphere) half = Vector3(std::max({half.x, half.y, half.z}));
  Bounds bounds{Centre - half, Centre + half};
  if (Shape == ColliderShape::Mesh) {
    const MeshData* triangles = Triangles();
    bounds = triangles ? triangles->GetBounds() : Bounds();
  }
  return Moved(bounds, Owner()->WorldMatrix());
}
