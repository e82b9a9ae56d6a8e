/*
 * Tells how near each corner of a mesh is to an edge of its own connected piece. The constructor
 * merges corners by place, joins faces into pieces and then collects the open or sharply bent
 * sides; Nearness measures distances to these and scales them by the piece's farthest corner. All
 * faces must be joined before a side is given to a piece, since a later face can still unite two.
 */
#include "content/cars/car_edges.h"

#include <array>
#include <map>

#include "content/cars/car_maths.h"

namespace {

constexpr float kSamePlace = 1e-4f, kSharp = 0.57f;  // the cosine of 55 degrees

class EdgeFinder {
 public:
  explicit EdgeFinder(const MeshData& mesh) : mMesh(mesh) {
    JoinCorners();
    const std::vector<uint32_t>& all = mesh.Parts.at(0);
    for (size_t i = 0; i + 2 < all.size(); i += 3)
      AddFace({mSame[all[i]], mSame[all[i + 1]], mSame[all[i + 2]]});
    for (const auto& [side, facing] : mSides) {
      const auto& [a, b] = side;
      const auto isInMiddle = [&](uint32_t corner) {
        return std::abs(mMesh.Positions[corner].x) < kSamePlace;
      };
      if (isInMiddle(a) && isInMiddle(b)) continue;  // the other half joins there
      // Faces 60 degrees apart have a cosine of 0.5 and make an edge; at 45 it is 0.71 and they
      // don't.
      if (facing.size() == 1 || glm::dot(facing[0], facing[1]) < kSharp)
        mPieces[PieceOf(a)].Edges.push_back({mMesh.Positions[a], mMesh.Positions[b]});
    }
  }

  std::vector<float> Nearness() {
    std::vector<float> away(mSame.size());
    for (uint32_t i = 0; i < mSame.size(); ++i) {
      Piece& piece = mPieces[PieceOf(mSame[i])];
      away[i] = mMesh.Positions[i].y;
      piece.Lowest = std::min(piece.Lowest, away[i]);
      if (!piece.Edges.empty()) away[i] = 1e9f;
      for (const std::vector<Vector3>& edge : piece.Edges)
        away[i] = std::min(away[i], DistanceToPath(edge, mMesh.Positions[i]));
      piece.Farthest = std::max(piece.Farthest, away[i]);
    }
    // A second pass, because Farthest is known only after all corners were measured.
    for (uint32_t i = 0; i < mSame.size(); ++i) {
      const Piece& piece = mPieces[PieceOf(mSame[i])];
      // With a farthest corner at 0.2 m, one at 0.05 gets 1 - 0.25 = 0.75.
      away[i] = 1 - InverseLerp(piece.Edges.empty() ? piece.Lowest : 0, piece.Farthest, away[i]);
      // On a thin rod spots would only fray its outline.
      if (!piece.Edges.empty()) away[i] *= std::min(piece.Farthest / 0.05f, 1.0f);
    }
    return away;
  }

 private:
  struct Piece {
    std::vector<std::vector<Vector3>> Edges;
    float Lowest = 1e9f, Farthest = -1e9f;
  };

  // Corners at one place are one, whatever their normals.
  void JoinCorners() {
    std::map<std::array<int, 3>, uint32_t> places;
    for (uint32_t i = 0; i < mMesh.Positions.size(); ++i) {
      const glm::ivec3 place(glm::round(mMesh.Positions[i] / kSamePlace));
      mSame.push_back(places.emplace(std::array{place.x, place.y, place.z}, i).first->second);
      mJoined.push_back(i);
    }
  }

  void AddFace(const std::array<uint32_t, 3>& at) {
    const auto place = [&](size_t i) { return mMesh.Positions[at[i]]; };
    const Vector3 facing = glm::cross(place(1) - place(0), place(2) - place(0));
    // A triangle without area has no direction to normalise.
    if (glm::length(facing) < 1e-12f) return;
    for (size_t i = 0; i < 3; ++i) {
      // Ordered by number, so both faces find the same side.
      mSides[std::minmax(at[i], at[(i + 1) % 3])].push_back(glm::normalize(facing));
      mJoined[PieceOf(at[i])] = PieceOf(at[0]);
    }
  }

  // Follows the links to the corner that stands for the piece, shortening the way for later calls.
  uint32_t PieceOf(uint32_t corner) {
    while (mJoined[corner] != corner) corner = mJoined[corner] = mJoined[mJoined[corner]];
    return corner;
  }

  const MeshData& mMesh;
  std::vector<uint32_t> mSame, mJoined;
  std::map<std::pair<uint32_t, uint32_t>, std::vector<Vector3>> mSides;  // with how the faces there lie
  std::map<uint32_t, Piece> mPieces;
};

}  // namespace

std::vector<float> NearnessToEdges(const MeshData& mesh) {
  return mesh.Parts.empty() ? std::vector<float>(mesh.Positions.size()) : EdgeFinder(mesh).Nearness();
}
