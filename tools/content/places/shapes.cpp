// Meshes written down as simple shapes. content/shapes/Race/Lamps.json becomes the mesh "Race/Lamps":
//
//   { "parts": [
//     { "lathe": [[0.12, 0], [0.08, 9]], "colour": [0.2, 0.2, 0.22] },   // [radius, height] turned around y
//     { "box": [2, 0.1, 0.3], "at": [0.9, 9, 0], "material": 1 },        // its middle stands at `at`
//     { "profile": [[0, 0], [0, 1]], "from": 0, "to": 900 },             // [x, y] drawn out along z, seen
//                                                                        // from its left; "closed": a ring
//     { "hull": [[0, 0, 1, 1], [6, 0.2, 0.1, 0.2]], "segments": 10 },    // [z, y, width, height] of ovals
//     { "quad": [3, 1], "uv": [0, 0.5, 1, 0.5] },                        // seen from -z; "uv": which part;
//                                                                        // "fade": metres at each end, alpha 0 to 1
//     { "shape": "Race/Post", "count": 30, "step": [0, 0, 30], "both": true } ] }   // another file, also
//                                                                                   // mirrored in x
//
// A part with "sun", the way to it, is the shadow that its shape throws on the ground, by the faces that see the sun;
// "within" are the least and the greatest x that it reaches, before "at" moves it.
//
// "turn" (degrees) and "size" place every part. "orbit" turns each copy so many degrees further around y.
// "vary" moves, stretches and shades each copy at random. In a
// colour, alpha is how much a surface glows by itself. Texture coordinates are metres unless "uv" is given.
#include <cmath>

#include "content/kind.h"
#include "content/mesh_making.h"
#include "engine/base/field_limits.h"
#include "engine/base/lists.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/draw/mesh.h"

namespace {

constexpr int kMaterials = 64;  // more than any renderer has

struct Variation {
  Vector3 at{0}, size{0};  // up to so much to either side; sizes as a share
  float turn = 0, shade = 0;
  RECORD(at, size, turn, shade)
};

struct Part {
  Vector3 box{0};
  std::vector<Vector2> lathe, profile;
  std::vector<Vector4> hull;
  int segments = 12;
  float from = 0, to = 0;
  int pieces = 1;  // along a profile
  bool closed = false;
  Vector2 quad{0};
  float fade = 0;
  std::string shape;
  Vector3 sun{0};
  Vector2 within{-1e6f, 1e6f};
  Vector3 at{0}, turn{0}, size{1, 1, 1}, step{0};
  int count = 1;
  float orbit = 0;
  bool both = false;
  Variation vary;
  Vector4 uv{0};
  Colour colour{-1, 0, 0, 0};
  int material = 0;
  RECORD(box, lathe, profile, hull, segments, from, to, pieces, closed, quad, fade, shape, sun, within, at,
         turn, size, step, count, orbit, both, vary, uv, colour, material)
};
LIMITS(Part, {"segments", 2, 256}, {"pieces", 1, 500}, {"count", 1, 1000}, {"fade", 0, 1000},
       {"box lathe profile hull quad from to at step within", -1e6, 1e6}, {"size", -1000, 1000},
       {"colour", -1, 100})

struct Shape {
  std::vector<Part> parts;
  int seed = 1;
  RECORD(parts, seed)
};

MeshData MakeHull(const Part& part) {
  std::vector<std::vector<Vector3>> ovals;
  for (const Vector4& oval : part.hull) {
    std::vector<Vector3>& points = ovals.emplace_back();
    for (int i = 0; i < part.segments; ++i) {
      const float angle = (static_cast<float>(i) + 0.5f) / static_cast<float>(part.segments) * 2 * kPi;
      points.emplace_back(std::cos(angle) * oval.z / 2, oval.y + std::sin(angle) * oval.w / 2, oval.x);
    }
  }
  return MakeLoft(ovals, true);
}

// What is left of a flat face on one side of a plane across x.
std::vector<Vector3> CutOff(const std::vector<Vector3>& face, float x, float side) {
  std::vector<Vector3> left;
  for (size_t i = 0; i < face.size(); ++i) {
    const Vector3 a = face[i], b = face[(i + 1) % face.size()];
    const float inA = (a.x - x) * side, inB = (b.x - x) * side;
    if (inA >= 0) left.push_back(a);
    if (inA * inB < 0) left.push_back(glm::mix(a, b, inA / (inA - inB)));
  }
  return left;
}

// It lies a little above the ground, so that it hides the sunny ground below.
MeshData ShadowOf(const MeshData& mesh, Vector3 sun, Vector2 within) {
  constexpr float height = 0.003f, leastArea = 0.002f;
  const auto onGround = [&](uint32_t corner) {
    const Vector3 at = mesh.Positions[corner];
    const Vector3 ground = at - sun * (std::max(at.y, 0.0f) / sun.y);
    return Vector3(ground.x, height, ground.z);
  };
  MeshData shadow;
  for (const std::vector<uint32_t>& part : mesh.Parts)
    for (size_t i = 0; i + 2 < part.size(); i += 3) {
      std::vector<Vector3> face{onGround(part[i]), onGround(part[i + 1]), onGround(part[i + 2])};
      if (glm::cross(face[1] - face[0], face[2] - face[0]).y < leastArea) continue;  // seen from the sun
      face = CutOff(CutOff(face, within.x, 1), within.y, -1);
      if (face.size() < 3) continue;
      for (const Vector3& corner : face)
        AddCorner(shadow, corner, Vector3(0, 1, 0), Vector2(corner.x, corner.z));
      CloseFace(shadow, face.size());
    }
  return shadow;
}

// Flat faces with corners of their own.
class Faces {
 public:
  MeshData Mesh;

  // Clockwise seen from outside. Texture coordinates follow the first side and the last.
  void AddQuad(const std::array<Vector3, 4>& corners, const std::array<Vector2, 4>& uv,
               const Vector3* normals = nullptr) {
    const Vector3 flat = glm::normalize(glm::cross(corners[1] - corners[0], corners[2] - corners[0]) +
                                        glm::cross(corners[2] - corners[0], corners[3] - corners[0]));
    for (size_t i = 0; i < 4; ++i) AddCorner(Mesh, corners[i], normals ? normals[i] : flat, uv[i]);
    CloseFace(Mesh, 4);
  }

  void AddBox(Vector3 size, Vector4 uv) {
    const Vector3 half = size * 0.5f;
    for (int axis = 0; axis < 3; ++axis)
      for (float side : {-1.0f, 1.0f}) {
        Vector3 out(0), right(0), up(0);
        out[axis] = side;
        up[axis == 1 ? 2 : 1] = 1;
        right = glm::cross(up, -out);  // seen from outside
        const auto corner = [&](float x, float y) { return (out + right * x + up * y) * half; };
        const Vector2 extent(glm::dot(glm::abs(right), size), glm::dot(glm::abs(up), size));
        AddQuad({corner(-1, -1), corner(-1, 1), corner(1, 1), corner(1, -1)}, Picture(uv, extent));
      }
  }

  void AddProfile(const Part& part) {
    std::vector<Vector2> line = part.profile;
    if (part.closed) line.push_back(line.front());
    float along = 0;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
      const float length = glm::length(line[i + 1] - line[i]);
      for (int k = 0; k < part.pieces; ++k) {
        const auto z = [&](int piece) {
          return part.from +
                 (part.to - part.from) * static_cast<float>(piece) / static_cast<float>(part.pieces);
        };
        const auto corner = [&](size_t at, int piece) { return Vector3(line[at], z(piece)); };
        AddQuad({corner(i, k), corner(i + 1, k), corner(i + 1, k + 1), corner(i, k + 1)},
                {Vector2(z(k), along), Vector2(z(k), along + length), Vector2(z(k + 1), along + length),
                 Vector2(z(k + 1), along)});
      }
      along += length;
    }
  }

  void AddLathe(const Part& part) {
    for (size_t i = 0; i + 1 < part.lathe.size(); ++i) {
      const Vector2 low = part.lathe[i], high = part.lathe[i + 1], side = glm::normalize(high - low);
      for (int k = 0; k < part.segments; ++k) {
        const auto out = [&](int segment) {
          const float angle = static_cast<float>(segment) / static_cast<float>(part.segments) * 2 * kPi;
          return Vector3(std::cos(angle), 0, std::sin(angle));
        };
        const auto corner = [&](Vector2 at, int segment) {
          return out(segment) * at.x + Vector3(0, at.y, 0);
        };
        const auto normal = [&](int segment) { return out(segment) * side.y - Vector3(0, side.x, 0); };
        const std::array normals{normal(k), normal(k), normal(k + 1), normal(k + 1)};
        const auto uv = [&](size_t point, int segment) {
          const Vector2 share(static_cast<float>(segment) / static_cast<float>(part.segments),
                              static_cast<float>(point) / static_cast<float>(part.lathe.size() - 1));
          return Vector2(part.uv) + Vector2(part.uv.z, part.uv.w) * share;
        };
        AddQuad({corner(low, k), corner(high, k), corner(high, k + 1), corner(low, k + 1)},
                {uv(i, k), uv(i + 1, k), uv(i + 1, k + 1), uv(i, k + 1)}, normals.data());
      }
    }
  }

  // A quad, in three where its ends fade.
  void AddStrip(const Part& part) {
    const Vector2 half = part.quad * 0.5f;
    const std::array uv = Picture(part.uv, part.quad);
    std::vector<float> cuts{-half.x, half.x};
    if (part.fade > 0) cuts = {-half.x, part.fade - half.x, half.x - part.fade, half.x};
    for (size_t i = 0; i + 1 < cuts.size(); ++i) {
      const float from = cuts[i], to = cuts[i + 1];
      const auto at = [&](float x, size_t low) {
        return Lerp(uv[low], uv[3 - low], (x + half.x) / part.quad.x);
      };
      AddQuad({Vector3(from, -half.y, 0), {from, half.y, 0}, {to, half.y, 0}, {to, -half.y, 0}},
              {at(from, 0), at(from, 1), at(to, 1), at(to, 0)});
    }
  }

  static std::array<Vector2, 4> Picture(Vector4 uv, Vector2 extent) {
    if (uv.z == 0) uv = {0, 0, extent.x, extent.y};
    return {Vector2(uv.x, uv.y), Vector2(uv.x, uv.y + uv.w), Vector2(uv.x + uv.z, uv.y + uv.w),
            Vector2(uv.x + uv.z, uv.y)};
  }
};

class ShapeKind : public Kind {
 public:
  std::string Name() const override { return "shapes"; }
  Strings Sources() const override { return {"shapes/*.json"}; }
  Strings Code() const override { return {"tools/content/places/shapes.cpp"}; }

  void Make(Item& item) override {
    item.Write("meshes/" + item.Name() + ".mesh", MakeMesh(item, item.Path(), {}).ToBytes());
    item.Define("mesh", item.Name());
  }

 private:
  // `users` are the files that lead to this one, each through a part of the one before.
  static MeshData MakeMesh(Item& item, const std::string& path, Strings users) {
    if (IsAmong(path, users)) throw Mistake{path, 0, "is a part of itself"};
    users.push_back(path);
    Shape shape;
    ReadAs(item.Json(path), shape, item.Problems(path));
    item.StopIfFaulty();
    Random random(static_cast<uint32_t>(shape.seed));
    MeshData mesh;
    for (const Part& part : shape.parts) {
      if (part.material < 0 || part.material >= kMaterials)
        throw Mistake{path, 0, Format("there is no material {0}: they count from 0", part.material)};
      const MeshData one = MakePart(item, part, users);
      const std::optional material =
          part.shape.empty() ? std::optional(static_cast<size_t>(part.material)) : std::nullopt;
      for (int i = 0; i < part.count; ++i) {
        const auto vary = [&](float most) { return random.Range(-most, most); };
        const auto varyAll = [&](Vector3 most) { return Vector3(vary(most.x), vary(most.y), vary(most.z)); };
        const Vector3 at = part.at + part.step * static_cast<float>(i) + varyAll(part.vary.at);
        const Vector3 size = part.size * (Vector3(1) + varyAll(part.vary.size));
        const Matrix4 place =
            MatrixOf(Vector3(0), FromEuler({0, part.orbit * static_cast<float>(i), 0}), Vector3(1)) *
            MatrixOf(at, FromEuler(part.turn + Vector3(0, vary(part.vary.turn), 0)), size);
        const size_t first = mesh.Positions.size();
        mesh.Add(one, place, material);
        if (part.both)
          mesh.Add(one, MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), {-1, 1, 1}) * place, material);
        const float shade = 1 + vary(part.vary.shade);
        for (size_t k = first; k < mesh.Colours.size(); ++k) {
          const Colour colour = mesh.Colours[k];
          mesh.Colours[k] = (colour * shade).WithAlpha(colour.A);
        }
      }
    }
    return mesh;
  }

  static MeshData MakePart(Item& item, const Part& part, const Strings& users) {
    if (!part.shape.empty()) {
      MeshData other = MakeMesh(item, "shapes/" + part.shape + ".json", users);
      if (part.sun.y > 0) {
        other = ShadowOf(other, part.sun, part.within);
        other.Colours.assign(other.Positions.size(), Colour(0, 0, 0, 0));
      }
      if (part.colour.R >= 0) other.Colours.assign(other.Positions.size(), part.colour);
      return other;
    }
    Faces faces;
    if (part.box != Vector3(0)) faces.AddBox(part.box, part.uv);
    if (!part.lathe.empty()) faces.AddLathe(part);
    if (!part.profile.empty()) faces.AddProfile(part);
    if (!part.hull.empty()) faces.Mesh.Add(MakeHull(part));
    if (part.quad != Vector2(0)) faces.AddStrip(part);
    faces.Mesh.Colours.assign(faces.Mesh.Positions.size(),
                              part.colour.R < 0 ? Colour(1, 1, 1, 0) : part.colour);
    if (part.fade > 0)
      for (size_t i = 0; i < faces.Mesh.Colours.size(); ++i)
        faces.Mesh.Colours[i].A = std::abs(faces.Mesh.Positions[i].x) < part.quad.x * 0.5f ? 1 : 0;
    return std::move(faces.Mesh);
  }
};
const AddKind<ShapeKind> kShapes;

}  // namespace
