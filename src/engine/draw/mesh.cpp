/*
 * Builds triangle meshes in memory, packs them into bytes and back, and copies them to OpenGL
 * buffers. MeshData does the first two without a graphics card; Mesh wraps it and keeps bounds and
 * buffers that are worked out only when asked for. Change marks both as out of date and gives the
 * mesh a new version, by which others notice. Loading takes data decoded ahead if there is some,
 * and otherwise reads and decodes the file itself.
 */
#include "engine/draw/mesh.h"

#include <epoxy/gl.h>

#include "engine/base/compress.h"
#include "engine/base/log.h"
#include "engine/draw/graphics_card.h"
#include "engine/draw/vertex_layout.h"
#include "engine/object/content.h"
#include "engine/object/read_ahead.h"

// ---- Building

void MeshData::AddTriangle(uint32_t a, uint32_t b, uint32_t c, size_t part) {
  // Skipped numbers become empty parts: a first triangle in part 2 makes three parts, so that part
  // numbers still match material numbers.
  if (Parts.size() <= part) Parts.resize(part + 1);
  Parts[part].insert(Parts[part].end(), {a, b, c});
}

// Cut along the line from a to c; both triangles keep the direction in which the corners run.
void MeshData::AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d, size_t part) {
  AddTriangle(a, b, c, part);
  AddTriangle(a, c, d, part);
}

namespace {

// Joins two lists of which either may be empty while its mesh has corners.
template <class T>
void Join(std::vector<T>& list, size_t count, const std::vector<T>& other, size_t otherCount, T missing) {
  if (list.empty() && other.empty()) return;
  // Fills up our own share first, so that the other's entries land at their corners' numbers. With
  // 4 bare corners and 3 that have normals, the result is 4 default normals, then the 3.
  list.resize(count, missing);
  list.insert(list.end(), other.begin(), other.end());
  list.resize(count + otherCount, missing);
}

}  // namespace

void MeshData::Add(const MeshData& other, const Matrix4& place, std::optional<size_t> part) {
  // Taken before anything grows: count is both where the new corners begin and what their indices
  // are shifted by.
  const size_t count = Positions.size(), otherCount = other.Positions.size();
  Join(Normals, count, other.Normals, otherCount, Vector3(0, 0, -1));
  Join(Uv, count, other.Uv, otherCount, Vector2(0));
  Join(Uv2, count, other.Uv2, otherCount, Vector2(0));
  Join(Colours, count, other.Colours, otherCount, Colours::White);
  Positions.reserve(count + otherCount);
  for (const Vector3& position : other.Positions) Positions.push_back(Vector3(place * Vector4(position, 1)));
  if (!other.Normals.empty()) {
    // The inverse transpose keeps normals upright on their surface under uneven scaling. Stretched
    // by 2 along x, a surface direction (1, -1, 0) becomes (2, -1, 0) and its normal (1, 1, 0)
    // becomes (0.5, 1, 0), still at right angles. Defaults filled in for a mesh without normals
    // are not turned.
    const glm::mat3 turn = glm::transpose(glm::inverse(glm::mat3(place)));
    for (size_t i = count; i < Normals.size(); ++i) Normals[i] = glm::normalize(turn * Normals[i]);
  }
  // A mirroring matrix reverses the direction in which corners run, which would turn the triangles
  // inside out; swapping the second and third corner of each restores it.
  const bool mirrored = glm::determinant(glm::mat3(place)) < 0;
  for (size_t i = 0; i < other.Parts.size(); ++i) {
    const size_t target = part.value_or(i);
    if (Parts.size() <= target) Parts.resize(target + 1);
    const std::vector<uint32_t>& from = other.Parts[i];
    std::vector<uint32_t>& to = Parts[target];
    to.reserve(to.size() + from.size());
    for (size_t k = 0; k + 2 < from.size(); k += 3) {
      to.push_back(from[k] + static_cast<uint32_t>(count));
      to.push_back(from[k + (mirrored ? 2 : 1)] + static_cast<uint32_t>(count));
      to.push_back(from[k + (mirrored ? 1 : 2)] + static_cast<uint32_t>(count));
    }
  }
}

// Sums the normals of the triangles around each corner, so large triangles weigh more, then brings
// the sums to length 1. Clockwise corners (0, 0), (0, 1), (1, 1) give (0, 0, -1), towards the
// viewer at -z. Corners without a triangle, or whose sum is zero, point up.
void MeshData::MakeNormals() {
  Normals.assign(Positions.size(), Vector3(0));
  for (const auto& part : Parts)
    for (size_t i = 0; i + 2 < part.size(); i += 3) {
      const Vector3 &a = Positions[part[i]], &b = Positions[part[i + 1]], &c = Positions[part[i + 2]];
      const Vector3 normal = glm::cross(b - a, c - a);  // as long as the triangle is large
      for (size_t k = 0; k < 3; ++k) Normals[part[i + k]] += normal;
    }
  for (Vector3& normal : Normals) {
    const float length = glm::length(normal);
    normal = length > 0 ? normal / length : Vector3(0, 1, 0);
  }
}

Bounds MeshData::GetBounds() const {
  // Starts from a real corner below, as a box begun at the origin would wrongly take in the
  // origin.
  if (Positions.empty()) return {};
  Bounds bounds{Positions[0], Positions[0]};
  for (const Vector3& position : Positions) bounds.Include(position);
  return bounds;
}

size_t MeshData::TriangleCount() const {
  size_t count = 0;
  for (const auto& part : Parts) count += part.size() / 3;
  return count;
}

// ---- The compact form: a mark, then everything packed. Normals take 16 bits a number, colours 8; indices 16
// when there are few corners.

namespace {

constexpr std::string_view kMark = "mesh1";
// These bits are written into the files, so changing a value makes stored meshes unreadable.
// Normals with colours are 1 + 8 = 9.
enum Lists : uint32_t { kNormals = 1, kUv = 2, kUv2 = 4, kColours = 8 };

// Copies the memory as it is, so T must be a plain type without pointers or padding.
template <class T>
void Put(std::string& bytes, const T* values, size_t count) {
  bytes.append(reinterpret_cast<const char*>(values), count * sizeof(T));
}

// Reads values off the front of the bytes, which must outlive it. A Take that fails moves nothing
// forward.
class MeshBytes {
 public:
  explicit MeshBytes(std::string_view bytes) : mBytes(bytes) {}
  template <class T>
  bool Take(std::vector<T>& values, size_t count) {
    // Dividing the size, rather than multiplying the count, can't overflow, and a damaged count is
    // refused before memory is reserved for it.
    if (count > mBytes.size() / sizeof(T)) return false;
    values.resize(count);
    if (count) std::memcpy(values.data(), mBytes.data(), count * sizeof(T));
    mBytes.remove_prefix(count * sizeof(T));
    return true;
  }
  bool Take(uint32_t& value) {
    std::vector<uint32_t> one;
    if (!Take(one, 1)) return false;
    value = one[0];
    return true;
  }

 private:
  std::string_view mBytes;
};

}  // namespace

// The order here is what FromBytes expects: three numbers for corners, lists and parts, then
// positions, the lists that exist, and each part behind its length. The lists' own lengths aren't
// written, so each must be empty or have one entry for each position.
std::string MeshData::ToBytes() const {
  const auto count = static_cast<uint32_t>(Positions.size());
  const uint32_t head[] = {count,
                           (Normals.empty() ? 0u : kNormals) | (Uv.empty() ? 0u : kUv) |
                               (Uv2.empty() ? 0u : kUv2) | (Colours.empty() ? 0u : kColours),
                           static_cast<uint32_t>(Parts.size())};
  std::string bytes;
  Put(bytes, head, 3);
  Put(bytes, Positions.data(), count);
  for (const Vector3& normal : Normals) {
    const PackedNormal packed = PackNormal(normal);
    // The fourth number of a packed normal is left out.
    Put(bytes, packed.data(), 3);
  }
  Put(bytes, Uv.data(), Uv.size());
  Put(bytes, Uv2.data(), Uv2.size());
  for (const Colour& colour : Colours) {
    const uint32_t packed = PackColour(colour);
    Put(bytes, &packed, 1);
  }
  for (const auto& part : Parts) {
    const auto size = static_cast<uint32_t>(part.size());
    Put(bytes, &size, 1);
    // With 65536 corners the largest index is 65535, which still fits 16 bits. FromBytes has to
    // choose by the same limit.
    if (count > 0x10000) {
      Put(bytes, part.data(), part.size());
    } else {
      const std::vector<uint16_t> small(part.begin(), part.end());
      Put(bytes, small.data(), small.size());
    }
  }
  // The mark stays outside the compression, so it can be checked before anything is unpacked.
  return std::string(kMark) + Compress(bytes);
}

// Gives nothing for a wrong mark, for bytes that end too early or for an index without a corner; a
// mesh is never returned half read.
std::optional<MeshData> MeshData::FromBytes(std::string_view bytes) {
  if (!bytes.starts_with(kMark)) return std::nullopt;
  const std::optional<std::string> unpacked = Decompress(bytes.substr(kMark.size()));
  if (!unpacked) return std::nullopt;
  MeshBytes from(*unpacked);
  MeshData mesh;
  uint32_t count = 0, lists = 0, parts = 0;
  if (!from.Take(count) || !from.Take(lists) || !from.Take(parts) || !from.Take(mesh.Positions, count))
    return {};
  if (lists & kNormals) {
    std::vector<std::array<int16_t, 3>> packed;
    if (!from.Take(packed, count)) return {};
    mesh.Normals.reserve(count);
    // The tiny z keeps a stored (0, 0, 0) from being divided by zero: it becomes (0, 0, 1). Beside
    // real entries in the thousands it doesn't count.
    for (const auto& normal : packed)
      mesh.Normals.push_back(glm::normalize(Vector3(normal[0], normal[1], normal[2]) + Vector3(0, 0, 1e-6f)));
  }
  if ((lists & kUv) && !from.Take(mesh.Uv, count)) return {};
  if ((lists & kUv2) && !from.Take(mesh.Uv2, count)) return {};
  if (lists & kColours) {
    std::vector<std::array<uint8_t, 4>> packed;
    if (!from.Take(packed, count)) return {};
    mesh.Colours.reserve(count);
    for (const auto& colour : packed)
      mesh.Colours.push_back(Colour::FromBytes(colour[0], colour[1], colour[2], colour[3]));
  }
  for (uint32_t i = 0; i < parts; ++i) {
    uint32_t size = 0;
    std::vector<uint32_t> part;
    if (!from.Take(size)) return {};
    if (count > 0x10000) {
      if (!from.Take(part, size)) return {};
    } else {
      std::vector<uint16_t> small;
      if (!from.Take(small, size)) return {};
      part.assign(small.begin(), small.end());
    }
    // Checked here because MakeNormals and others look up positions by index without asking.
    for (uint32_t index : part)
      if (index >= count) return {};
    mesh.Parts.push_back(std::move(part));
  }
  return mesh;
}

// ---- What is drawn

namespace {

std::any DecodeAhead(const std::string& path) {
  // A missing file reads as empty text, which lacks the mark. The result is then empty, and
  // LoadMesh reads the file itself and reports what is wrong.
  std::optional<MeshData> data = MeshData::FromBytes(Content::Read("meshes/" + path + ".mesh").value_or(""));
  return data ? std::any(*std::move(data)) : std::any();
}
READ_AHEAD(Mesh, "mesh", DecodeAhead)

std::shared_ptr<Resource> LoadMesh(const std::string& path) {
  if (std::optional<MeshData> data = ReadAhead::Take<MeshData>("mesh", path))
    return std::make_shared<Mesh>(*std::move(data));
  const std::string file = "meshes/" + path + ".mesh";
  const std::optional<std::string> bytes = Content::Read(file);
  if (!bytes) return nullptr;
  std::optional<MeshData> data = MeshData::FromBytes(*bytes);
  if (data) return std::make_shared<Mesh>(std::move(*data));
  LogError("{0}: this is not a mesh, or it is damaged", file);
  // A damaged file shows up as a cube. It gets a copy of the data, so changing this mesh leaves
  // the shared cube alone.
  return std::make_shared<Mesh>(Mesh::UnitCube()->Data());
}
ASSET_KIND(Mesh, "mesh", LoadMesh)

}  // namespace

const Asset<Mesh>& Mesh::UnitQuad() {
  static const Asset<Mesh> quad = [] {
    MeshData data;
    data.Positions = {{-0.5f, -0.5f, 0}, {-0.5f, 0.5f, 0}, {0.5f, 0.5f, 0}, {0.5f, -0.5f, 0}};
    data.Normals.assign(4, Vector3(0, 0, -1));
    data.Uv = data.Uv2 = {{0, 0}, {0, 1}, {1, 1}, {1, 0}};
    data.AddQuad(0, 1, 2, 3);
    return std::make_shared<Mesh>(std::move(data), "Unit quad");
  }();
  return quad;
}

// Six quads, each turned and moved half a unit outwards. Faces share no corners, 24 in all, so
// each keeps its flat normal and its own Uv; all are in part 0 and need one material.
const Asset<Mesh>& Mesh::UnitCube() {
  static const Asset<Mesh> cube = [] {
    MeshData data;
    for (const Vector3 euler : {Vector3(0), Vector3(0, 90, 0), Vector3(0, 180, 0), Vector3(0, 270, 0),
                                Vector3(90, 0, 0), Vector3(-90, 0, 0)}) {
      const Quaternion turn = FromEuler(euler);
      data.Add(UnitQuad()->Data(), MatrixOf(turn * Vector3(0, 0, -0.5f), turn, Vector3(1)), 0);
    }
    return std::make_shared<Mesh>(std::move(data), "Unit cube");
  }();
  return cube;
}

Mesh::Mesh(MeshData data, std::string name) : mName(std::move(name)), mData(std::move(data)) {}

Mesh::~Mesh() {
  // Without an upload there is nothing to free, and once the graphics card has stopped no OpenGL
  // call may be made.
  if (!mArray || !GraphicsCard::IsRunning()) return;
  GraphicsCard::BindArray(0);
  glDeleteVertexArrays(1, &mArray);
  glDeleteBuffers(1, &mVertices);
  glDeleteBuffers(1, &mIndices);
}

// One count for all meshes, starting at 1; that leaves 0 for MeshRenderer to mean no mesh.
uint32_t Mesh::NextVersion() {
  static uint32_t sVersions = 0;
  return ++sVersions;
}

void Mesh::SetData(MeshData data) {
  Change() = std::move(data);
}

// The marks are set when this is called, not when the data is written. Write before the next
// GetBounds or Upload, and call it again for later changes instead of keeping the reference.
MeshData& Mesh::Change() {
  mVersion = NextVersion();
  mBoundsValid = mUploaded = false;
  return mData;
}

const Bounds& Mesh::GetBounds() const {
  if (!mBoundsValid) mBounds = mData.GetBounds();
  mBoundsValid = true;
  return mBounds;
}

void Mesh::Upload() const {
  if (mUploaded) return;
  mUploaded = true;
  const size_t count = mData.Positions.size();
  std::vector<MeshVertex> vertices(count);
  for (size_t i = 0; i < count; ++i) {
    MeshVertex& vertex = vertices[i];
    vertex.Position = mData.Positions[i];
    // Lists that are empty get defaults: a normal towards -z, Uv of zero and white.
    vertex.Normal = i < mData.Normals.size() ? PackNormal(mData.Normals[i]) : PackedNormal{0, 0, -32767, 0};
    vertex.Uv = i < mData.Uv.size() ? mData.Uv[i] : Vector2(0);
    vertex.Uv2 = i < mData.Uv2.size() ? mData.Uv2[i] : Vector2(0);
    vertex.Colour = i < mData.Colours.size() ? PackColour(mData.Colours[i]) : 0xffffffffu;
  }
  std::vector<uint32_t> indices;
  mRanges.clear();
  for (const auto& part : mData.Parts) {
    // Start and length within the joined indices: parts of 6 and 3 indices give (0, 6) and (6, 3).
    mRanges.emplace_back(indices.size(), part.size());
    indices.insert(indices.end(), part.begin(), part.end());
  }

  const bool first = !mArray;
  if (first) {
    glGenVertexArrays(1, &mArray);
    glGenBuffers(1, &mVertices);
    glGenBuffers(1, &mIndices);
  }
  // The array must be bound first, since it remembers the index buffer bound after it.
  GraphicsCard::BindArray(mArray);
  glBindBuffer(GL_ARRAY_BUFFER, mVertices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mIndices);
  // What changes often keeps its space: new contents don't wait for the old ones to be drawn.
  const GLenum usage = first ? GL_STATIC_DRAW : GL_STREAM_DRAW;
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count * sizeof(MeshVertex)), vertices.data(), usage);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(uint32_t)),
               indices.data(), usage);
  // The array also remembers the layout and the vertex buffer it refers to. Later uploads refill
  // the same buffers, so once is enough.
  if (first) MeshVertex::Describe();
}
