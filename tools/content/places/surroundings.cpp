// Cubemaps painted from a few numbers: what cars mirror, and skies. content/surroundings/A/B.json becomes the
// cubemap "A/B", seen from the origin:
//
//   { "size": 256, "zenith": [0.01, 0.015, 0.03], "horizon": [0.1, 0.08, 0.09], "haze": 0.15,
//     "ground": [0.02, 0.02, 0.02],
//     "lights": [ { "at": [4, 6, 0], "size": [1, 0, 3], "count": 8, "step": [0, 0, 12], "both": true,
//                   "colour": [3, 2.6, 2] } ],
//     "skyline": { "height": 0.1, "windows": [0.5, 0.4, 0.25] } }
//
// Colours are linear light, and may be brighter than 1. A light is a flat rectangle: one of its sizes is 0.
// "soft" is how far its edge runs out, as a share of its size.
#include <cmath>

#include "content/kind.h"
#include "engine/base/field_limits.h"
#include "engine/base/random.h"
#include "engine/draw/pictures/image.h"

namespace {

struct FlatLight {
  Vector3 at{0, 4, 0}, size{1, 0, 1}, step{0}, colour{1, 1, 1};
  int count = 1;
  bool both = false;  // also on the other side of the middle
  float soft = 0.3f;
  RECORD(at, size, step, colour, count, both, soft)
};
LIMITS(FlatLight, {"count", 1, 100}, {"colour", 0, 10000}, {"soft", 0, 10})

struct Skyline {
  float height = 0;  // of the highest roofs, as a slope
  Vector3 windows{0.4f, 0.35f, 0.25f}, walls{0.01f, 0.012f, 0.02f};
  int seed = 1;
  RECORD(height, windows, walls, seed)
};

struct Surround {
  int size = 256;
  Vector3 zenith{0.01f, 0.015f, 0.03f}, horizon{0.08f, 0.07f, 0.09f}, ground{0.02f, 0.02f, 0.022f};
  float haze = 0.15f;  // how high the horizon's colour reaches, as a slope
  std::vector<FlatLight> lights;
  Skyline skyline;
  RECORD(size, zenith, horizon, ground, haze, lights, skyline)

  Vector3 Seen(Vector3 way) const {
    const float slope = way.y / std::max(std::hypot(way.x, way.z), 0.001f);
    const float glow = std::exp(-std::abs(slope) / haze);
    Vector3 light = (slope > 0 ? zenith : ground) * (1 - glow) + horizon * (slope > 0 ? glow : glow * 0.45f);
    if (slope > 0 && skyline.height > 0) AddSkyline(std::atan2(way.x, way.z), slope, light);
    for (const FlatLight& one : lights)
      for (int i = 0; i < one.count; ++i)
        for (float side : {1.0f, -1.0f}) {
          if (side < 0 && !one.both) continue;
          Vector3 at = one.at + one.step * static_cast<float>(i);
          at.x *= side;
          light += one.colour * Covered(one, at, way);
        }
    return light;
  }

 private:
  static float Covered(const FlatLight& light, Vector3 at, Vector3 way) {
    const int axis = light.size.x == 0 ? 0 : light.size.y == 0 ? 1 : 2;
    const float distance = at[axis] / (std::abs(way[axis]) < 1e-5f ? 1e-5f : way[axis]);
    if (distance <= 0) return 0;
    const Vector3 from = glm::abs(way * distance - at);
    float covered = 1;
    for (int i = 0; i < 3; ++i)
      if (i != axis) {
        const float edge = light.size[i] / 2, run = std::max(edge * light.soft, 0.001f);
        const float inside = Clamp01((edge + run - from[i]) / (2 * run));
        covered *= inside * inside * (3 - 2 * inside);
      }
    return covered;
  }

  // Houses side by side, each as wide as a few degrees, with some of their windows lit.
  void AddSkyline(float angle, float slope, Vector3& light) const {
    const auto number = [&](int a, int b) {
      return Random(static_cast<uint64_t>(a) * 7919 + static_cast<uint64_t>(b) * 104729 +
                    static_cast<uint64_t>(skyline.seed))
          .Value();
    };
    constexpr int houses = 90;
    const float place = (angle / (2 * kPi) + 0.5f) * houses;
    const int house = static_cast<int>(place);
    const float roof = skyline.height * (0.25f + 0.75f * number(house, 0) * number(house, 1));
    if (slope > roof) return;
    const float column = (place - static_cast<float>(house)) * 7, row = slope / skyline.height * 22;
    const bool isWindow = column - std::floor(column) > 0.35f && row - std::floor(row) > 0.4f;
    const float lit = number(house * 40 + static_cast<int>(column), static_cast<int>(row) + 3);
    light = skyline.walls + light * 0.3f;
    if (isWindow && lit > 0.62f) light += skyline.windows * (lit - 0.4f);
  }
};

LIMITS(Surround, {"size", 8, 1024}, {"zenith horizon ground", 0, 100}, {"haze", 0.001, 10})

// As the shaders do it: Common/Colour.
uint8_t ToSeen(float light) {
  const float bent = light * (1 + light * 0.11f) / (1 + light);
  return static_cast<uint8_t>(std::lround(Clamp01(std::sqrt(std::max(bent, 0.0f) * 1.45f)) * 255));
}

class SurroundingsKind : public Kind {
 public:
  std::string Name() const override { return "surroundings"; }
  Strings Sources() const override { return {"surroundings/*.json"}; }
  Strings Code() const override { return {"tools/content/places/surroundings.cpp"}; }

  void Make(Item& item) override {
    Surround surround;
    ReadAs(item.Json(), surround, item.Problems());
    item.StopIfFaulty();
    // Each side as it is seen from the inside: the way to its middle, to its right and up.
    struct Side {
      const char* Name;
      Vector3 Middle, Right, Up;
    };
    const Side sides[] = {
        {"Right", {1, 0, 0}, {0, 0, -1}, {0, 1, 0}}, {"Left", {-1, 0, 0}, {0, 0, 1}, {0, 1, 0}},
        {"Up", {0, 1, 0}, {1, 0, 0}, {0, 0, -1}},    {"Down", {0, -1, 0}, {1, 0, 0}, {0, 0, 1}},
        {"Front", {0, 0, 1}, {1, 0, 0}, {0, 1, 0}},  {"Back", {0, 0, -1}, {-1, 0, 0}, {0, 1, 0}}};
    for (const Side& side : sides) {
      Image image(surround.size, surround.size);
      const auto step = 2 / static_cast<float>(surround.size);
      for (int y = 0; y < surround.size; ++y)
        for (int x = 0; x < surround.size; ++x) {
          Vector3 sum(0);
          constexpr int fine = 2;
          for (int k = 0; k < fine * fine; ++k) {
            const float u = (static_cast<float>(x) + (static_cast<float>(k % fine) + 0.5f) / fine) * step - 1;
            const float v = (static_cast<float>(y) + (static_cast<float>(k / fine) + 0.5f) / fine) * step - 1;
            sum += surround.Seen(glm::normalize(side.Middle + side.Right * u + side.Up * v)) /
                   static_cast<float>(fine * fine);
          }
          uint8_t* pixel = image.Pixel(x, y);
          for (int i = 0; i < 3; ++i) pixel[i] = ToSeen(sum[i]);
          pixel[3] = 255;
        }
      item.Write("textures/" + item.Name() + "/" + side.Name + ".png", image.ToPng());
    }
    item.Define("cubemap", item.Name());
  }
};
const AddKind<SurroundingsKind> kSurroundings;

}  // namespace
