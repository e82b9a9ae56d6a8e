// Shapes made of triangles. MeshData is plain and needs no window; Mesh is what renderers draw.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/colour.h"
#include "engine/base/maths.h"
#include "engine/object/asset.h"

// Every list but Positions and Parts may be empty; otherwise it has an entry for each position. A triangle is
// seen from the side from which its corners run clockwise.
struct MeshData {
  std::vector<Vector3> Positions;
  std::vector<Vector3> Normals;
  std::vector<Vector2> Uv;
  std::vector<Vector2> Uv2;  // for lightmaps
  std::vector<Colour> Colours;
  std::vector<std::vector<uint32_t>> Parts;  // three indices for each triangle; one material for each part

  void AddTriangle(uint32_t a, uint32_t b, uint32_t c, size_t part = 0);
  void AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d,
               size_t part = 0);  // corners in clockwise order
  // All of another mesh, moved there. Its parts join ours of the same number, or all of them one part.
  void Add(const MeshData& other, const Matrix4& place = Matrix4(1), std::optional<size_t> part = {});
  void MakeNormals();  // smooth wherever triangles share corners
  Bounds GetBounds() const;
  size_t TriangleCount() const;

  // The compact form in which the builder stores it: content/meshes/Cars/Roadster/Body.mesh.
  std::string ToBytes() const;
  static std::optional<MeshData> FromBytes(std::string_view bytes);
};

class Mesh : public Resource {
 public:
  Mesh() = default;
  explicit Mesh(MeshData data, std::string name = {});
  ~Mesh() override;
  static Asset<Mesh> Load(std::string_view path) { return Assets::Load<Mesh>(path); }
  static const Asset<Mesh>& UnitQuad();  // from (-0.5, -0.5) to (0.5, 0.5), seen from -z
  static const Asset<Mesh>& UnitCube();

  const std::string& Name() const { return mName.empty() ? Path() : mName; }
  void SetName(std::string name) { mName = std::move(name); }
  const MeshData& Data() const { return mData; }
  void SetData(MeshData data);
  // To rewrite it in place, each frame if need be; the graphics card hears of it at the next draw.
  MeshData& Change();
  const Bounds& GetBounds() const;
  uint32_t Version() const { return mVersion; }  // new with every change, and different for every mesh

 private:
  friend class DrawState;
  void Upload() const;
  static uint32_t NextVersion();

  std::string mName;
  MeshData mData;
  mutable Bounds mBounds;
  mutable bool mBoundsValid = false, mUploaded = false;
  uint32_t mVersion = NextVersion();
  mutable unsigned mArray = 0, mVertices = 0, mIndices = 0;
  mutable std::vector<std::pair<size_t, size_t>> mRanges;  // of indices, for each part
};
