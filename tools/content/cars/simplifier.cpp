/*
 * Thins out a mesh by pulling corners into their neighbours along short sides, then gathers the
 * triangles that remain into a new mesh. The given mesh is never changed, and until the end
 * corners and triangles are indices into lists that keep their order, so a corner that is gone can
 * still be measured against the surface that replaced it. Each merge is first tried on copies of
 * the triangles around the corner: outline, connections, facing and likeness must all hold before
 * anything is altered. Outlines are chains of corners, which have to be found before seams are
 * fixed and before the first merge.
 */
#include "content/cars/simplifier.h"

#include <algorithm>
#include <array>

#include "engine/base/lists.h"

namespace {

using Indices = std::vector<uint32_t>;
using Triangle = std::array<uint32_t, 3>;
constexpr uint32_t kNone = UINT32_MAX;
constexpr float kUvTolerance = 1.0f / 4096, kColourTolerance = 0.02f, kSamePlace = 1e-4f;

bool Has(const auto& list, uint32_t index) {
  return IsAmong(index, list);
}

// From 0 at a to 1 at b.
float NearestOnLine(Vector3 point, Vector3 a, Vector3 b) {
  // The lower bound keeps a side of no length from dividing by zero: it gives 0, which is a.
  return Clamp01(glm::dot(point - a, b - a) / std::max(glm::dot(b - a, b - a), 1e-12f));
}

// The weights of the three corners.
Vector3 NearestInTriangle(Vector3 point, const glm::mat3& at) {
  const Vector3 normal = glm::cross(at[1] - at[0], at[2] - at[0]);
  Vector3 weights;
  // Each weight is the area between the point and the opposite side, seen along the normal. All
  // are positive only if the point lies over the inside. A triangle without area gives zeros and
  // so goes on to the sides.
  for (int i = 0; i < 3; ++i)
    weights[i] = glm::dot(glm::cross(at[(i + 1) % 3] - point, at[(i + 2) % 3] - point), normal);
  if (std::min({weights.x, weights.y, weights.z}) > 0) return weights / (weights.x + weights.y + weights.z);
  weights = {1, 0, 0};
  // Outside, the nearest point is on a side. A quarter of the way from corner 0 to corner 1 gives
  // the weights 0.75, 0.25, 0.
  for (int i = 0; i < 3; ++i) {
    Vector3 onSide(0);
    onSide[(i + 1) % 3] = NearestOnLine(point, at[i], at[(i + 1) % 3]);
    onSide[i] = 1 - onSide[(i + 1) % 3];
    if (glm::distance(at * onSide, point) < glm::distance(at * weights, point)) weights = onSide;
  }
  return weights;
}

// A corner goes by being merged into a neighbour. Each triangle remembers the corners that it stands for, and so
// small errors can't add up.
class Simplifier {
 public:
  Simplifier(const MeshData& mesh, Tolerance tolerance)
      : mMesh(mesh), mTolerance(tolerance), mCorners(mesh.Positions.size()) {
    const Indices& all = mesh.Parts[0];
    for (size_t i = 0; i + 2 < all.size(); i += 3) AddFace({{all[i], all[i + 1], all[i + 2]}});
    FindOutlines();
    if (tolerance.KeepsSeams) FixSeams();
  }

  // Short sides go first, which keeps triangles in shape.
  MeshData Run() {
    // Eleven passes, with a reach of 0.002, 0.0036 and so on up to about 0.71; longer sides are
    // never merged. After a merge the corner has no triangles left, hence the break.
    for (float reach = 0.002f; reach < 1; reach *= 1.8f)
      for (uint32_t from = 0; from < mCorners.size(); ++from)
        for (const uint32_t to : Neighbours(from))
          if (glm::distance(Place(from), Place(to)) < reach && Merge(from, to)) break;
    return WhatIsLeft();
  }

 private:
  struct Corner {
    Indices Faces;
    uint32_t Before = kNone, After = kNone;  // along an outline
    Indices Skipped;                         // between this one and the one after
    bool IsFixed = false;
  };
  struct Face {
    Triangle Corners;
    Indices StandsFor{};
    // Only marked, since corners hold indices into the list of faces, which erasing would shift.
    bool IsGone = false;
  };

  Vector3 Place(uint32_t corner) const { return mMesh.Positions[corner]; }
  glm::mat3 Places(const Triangle& at) const { return {Place(at[0]), Place(at[1]), Place(at[2])}; }
  Vector3 Facing(const Triangle& at) const {
    return glm::cross(Place(at[1]) - Place(at[0]), Place(at[2]) - Place(at[0]));
  }

  void AddFace(Face face) {
    for (const uint32_t corner : face.Corners)
      mCorners[corner].Faces.push_back(static_cast<uint32_t>(mFaces.size()));
    mFaces.push_back(std::move(face));
  }

  void RemoveFace(uint32_t face) {
    mFaces[face].IsGone = true;
    for (const uint32_t corner : mFaces[face].Corners) std::erase(mCorners[corner].Faces, face);
  }

  long FacesWithBoth(uint32_t a, uint32_t b) const {
    return std::ranges::count_if(mCorners[a].Faces, [&](uint32_t f) { return Has(mFaces[f].Corners, b); });
  }

  Indices Neighbours(uint32_t corner) const {
    Indices found;
    for (const uint32_t face : mCorners[corner].Faces)
      for (const uint32_t other : mFaces[face].Corners)
        if (other != corner && !Has(found, other)) found.push_back(other);
    return found;
  }

  void FindOutlines() {
    for (const Face& face : mFaces)
      for (size_t i = 0; i < 3; ++i) {
        const uint32_t a = face.Corners[i], b = face.Corners[(i + 1) % 3];
        // A side with a single triangle is on an outline, which runs the way that its triangle
        // turns. A second side that leaves the same corner would overwrite the chain, so such a
        // corner is fixed.
        if (FacesWithBoth(a, b) > 1) continue;
        mCorners[a].IsFixed |= std::exchange(mCorners[a].After, b) != kNone;  // two outlines touch
        mCorners[b].Before = a;
      }
  }

  void FixSeams() {
    Indices outline;
    for (uint32_t i = 0; i < mCorners.size(); ++i)
      if (mCorners[i].After != kNone) outline.push_back(i);
    // Neighbours along the outline don't count, as they may be this close without being a seam. A
    // fixed corner can't go, but others may still be merged into it.
    for (const uint32_t a : outline)
      mCorners[a].IsFixed |= std::ranges::any_of(outline, [&](uint32_t b) {
        return b != a && b != mCorners[a].Before && b != mCorners[a].After &&
               glm::distance(Place(a), Place(b)) < kSamePlace;
      });
  }

  bool Merge(uint32_t from, uint32_t to) {
    const Corner& corner = mCorners[from];
    if (corner.IsFixed || !KeepsOutline(from, to) || WouldPinch(from, to)) return false;
    // Up to the removal below only local lists change, so that a refusal at any step leaves the
    // mesh as it was.
    std::vector<Face> faces;
    Indices gone{from};
    for (const uint32_t index : corner.Faces) {
      const Face& old = mFaces[index];
      gone.insert(gone.end(), old.StandsFor.begin(), old.StandsFor.end());
      if (Has(old.Corners, to)) continue;
      Triangle& moved = faces.emplace_back(Face{old.Corners}).Corners;
      std::ranges::replace(moved, from, to);
      if (Folds(old.Corners, moved)) return false;
    }
    // Every corner that the old triangles stood for, and the one that goes now, needs a new
    // triangle that shows it. If all old triangles contain both corners, none is left to do so and
    // the merge is refused.
    for (const uint32_t each : gone) {
      const auto face = std::ranges::find_if(faces, [&](const Face& f) { return Shows(f.Corners, each); });
      if (face == faces.end()) return false;
      face->StandsFor.push_back(each);
    }
    // Goes over a copy, because RemoveFace erases from the very list that is being read.
    for (const uint32_t index : Indices(corner.Faces)) RemoveFace(index);
    for (Face& face : faces) AddFace(std::move(face));
    if (corner.After != kNone) SkipInOutline(from);
    return true;
  }

  // A triangle that is hardly more than a line faces no way, and could be turned over next. None may become one.
  bool Folds(const Triangle& old, const Triangle& moved) const {
    // A line may stay a line, but nothing else may become one. Otherwise the facing may drop to
    // 0.9, or to its old value if that was lower: from 0.95 to 0.9 is allowed, from 0.5 to 0.4 is
    // not. What was a line needs the full 0.9.
    if (IsLine(moved)) return !IsLine(old);
    return Uprightness(moved) < std::min(0.9f, IsLine(old) ? 1 : Uprightness(old));
  }

  // 1 where it faces as the normals of its corners say.
  float Uprightness(const Triangle& at) const {
    // Call it only for what isn't a line: a triangle without area has no direction to normalize.
    const Vector3 outside = mMesh.Normals[at[0]] + mMesh.Normals[at[1]] + mMesh.Normals[at[2]];
    return glm::dot(glm::normalize(Facing(at)), glm::normalize(outside));
  }

  bool IsLine(const Triangle& at) const {
    const float length =
        std::max(glm::distance(Place(at[0]), Place(at[1])), glm::distance(Place(at[0]), Place(at[2])));
    // The cross product is side times height, so this is a height of at most a thousandth of the
    // longer side at the first corner: 1 mm for 1 m. Equality counts, which catches triangles
    // whose corners all coincide.
    return glm::length(Facing(at)) <= length * length * 0.001f;
  }

  Indices SkippedWith(uint32_t from) const {
    Indices all = mCorners[mCorners[from].Before].Skipped;
    all.push_back(from);
    all.insert(all.end(), mCorners[from].Skipped.begin(), mCorners[from].Skipped.end());
    return all;
  }

  void SkipInOutline(uint32_t from) {
    const Corner& corner = mCorners[from];
    // In an outline a, b, c, d, when b goes, a skips b and leads to c. When c goes too, a skips b
    // and c and leads to d, so the side from a to d is measured against both.
    mCorners[corner.Before].Skipped = SkippedWith(from);
    mCorners[corner.Before].After = corner.After;
    mCorners[corner.After].Before = corner.Before;
  }

  bool KeepsOutline(uint32_t from, uint32_t to) const {
    const Corner& corner = mCorners[from];
    // A corner inside the surface may go anywhere; one on an outline only along it, or the outline
    // would be drawn inwards.
    if (corner.After == kNone || corner.Before == kNone) return corner.After == corner.Before;
    if (to != corner.Before && to != corner.After) return false;
    const Vector3 a = Place(corner.Before), b = Place(corner.After);
    return std::ranges::all_of(SkippedWith(from), [&](uint32_t each) {
      return glm::distance(Lerp(a, b, NearestOnLine(Place(each), a, b)), Place(each)) <= mTolerance.Place;
    });
  }

  bool WouldPinch(uint32_t from, uint32_t to) const {
    const Indices around = Neighbours(to);
    // A side within the surface has two triangles and thus two shared neighbours. A third would
    // mean a ring of three sides without a triangle, which the merge would press flat into a
    // doubled side.
    return std::ranges::count_if(Neighbours(from), [&](uint32_t each) { return Has(around, each); }) !=
           FacesWithBoth(from, to);
  }

  // Whether the triangle is, at its nearest point, much like this corner.
  bool Shows(const Triangle& at, uint32_t corner) const {
    const Vector3 weights = NearestInTriangle(Place(corner), Places(at));
    const auto mixed = [&](const auto& list) {
      return list[at[0]] * weights.x + list[at[1]] * weights.y + list[at[2]] * weights.z;
    };
    const auto numbers = [](Colour colour) { return Vector4(colour.R, colour.G, colour.B, colour.A); };
    return glm::distance(mixed(mMesh.Positions), Place(corner)) <= mTolerance.Place &&
           glm::distance(glm::normalize(mixed(mMesh.Normals)), mMesh.Normals[corner]) <= mTolerance.Normal &&
           (mMesh.Uv.empty() || glm::distance(mixed(mMesh.Uv), mMesh.Uv[corner]) <= kUvTolerance) &&
           (mMesh.Colours.empty() || std::ranges::all_of(at, [&](uint32_t each) {
              return glm::distance(numbers(mMesh.Colours[each]), numbers(mMesh.Colours[corner])) <=
                     kColourTolerance;
            }));
  }

  // Triangles that share corners follow each other, as those who draw them like it.
  MeshData WhatIsLeft() {
    // This shifts the indices that the corners hold, so nothing may be merged afterwards.
    std::erase_if(mFaces, [](const Face& face) { return face.IsGone; });
    std::ranges::stable_sort(mFaces, {}, [](const Face& face) { return std::ranges::min(face.Corners); });
    MeshData left;
    Indices places(mCorners.size(), kNone);
    const auto place = [&](uint32_t corner) {
      // A corner is copied when a triangle first uses it, so those that went are left out and the
      // rest are numbered in the order of drawing. Lists that the mesh leaves empty stay empty.
      if (places[corner] != kNone) return places[corner];
      const auto copy = [&](auto list) {
        if (!(mMesh.*list).empty()) (left.*list).push_back((mMesh.*list)[corner]);
      };
      copy(&MeshData::Positions), copy(&MeshData::Normals), copy(&MeshData::Colours);
      copy(&MeshData::Uv), copy(&MeshData::Uv2);
      return places[corner] = static_cast<uint32_t>(left.Positions.size() - 1);
    };
    for (const Face& face : mFaces) {
      const Triangle at{place(face.Corners[0]), place(face.Corners[1]), place(face.Corners[2])};
      left.AddTriangle(at[0], at[1], at[2]);
    }
    return left;
  }

  const MeshData& mMesh;
  const Tolerance mTolerance;
  std::vector<Corner> mCorners;
  std::vector<Face> mFaces;
};

}  // namespace

MeshData Simplified(const MeshData& mesh, Tolerance tolerance) {
  // The constructor reads the first part, so a mesh without parts is returned as it is.
  return mesh.Parts.empty() ? mesh : Simplifier(mesh, tolerance).Run();
}
