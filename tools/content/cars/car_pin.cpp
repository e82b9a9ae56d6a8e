/*
 * Draws a car from the side as a small picture. Each mesh is projected and filled into a grid of
 * samples that keeps the nearest surface, so the order of the Draw calls matters only where
 * surfaces are equally near, and there the later wins. Picture comes last and averages the samples
 * into pixels.
 */
#include "content/cars/car_pin.h"

#include "content/pictures/clear_pixels.h"

namespace {

constexpr int kStored = 256, kSamples = 2, kSide = kStored * kSamples;

// Seen from the car's right, with its nose to the right.
class SideView {
 public:
  // Only the length sets the scale: a car 4.5 long gets 0.71 * 512 / 4.5, about 81 samples per
  // unit.
  explicit SideView(const Bounds& car) : mScale(0.71f * kSide / car.Size().z) {
    mOrigin = Vector2(0.5f, 0.46f) * float{kSide} - Vector2(car.Centre().z, car.Max.y / 2) * mScale;
  }

  void Draw(const MeshData& mesh, Vector3 colour, Vector3 at = Vector3(0)) {
    for (const std::vector<uint32_t>& part : mesh.Parts)
      for (size_t i = 0; i + 2 < part.size(); i += 3) {
        glm::mat3 corners, normals;
        for (int c = 0; c < 3; ++c) {
          const uint32_t index = part[i + static_cast<size_t>(c)];
          const Vector3 place = mesh.Positions[index] + at;
          corners[c] = {mOrigin + Vector2(place.z, place.y) * mScale, place.x};
          normals[c] = mesh.Normals.empty() ? Vector3(1, 0, 0) : mesh.Normals[index];
        }
        Fill(corners, normals, colour);
      }
  }

  Image Picture() const {
    Image image(kStored, kStored);
    for (int y = 0; y < kStored; ++y)
      for (int x = 0; x < kStored; ++x) {
        Vector4 sum(0);
        for (int i = 0; i < kSamples * kSamples; ++i)
          sum += mColours[Index(x * kSamples + i % kSamples, y * kSamples + i / kSamples)];
        // The colour is the mean of the covered samples alone, so edges don't darken: three
        // covered of four give the full colour at an alpha of 0.75.
        if (sum.a > 0) image.Set(x, y, Colour(Vector4(Vector3(sum) / sum.a, sum.a / (kSamples * kSamples))));
      }
    SpreadEdges(image);
    return image;
  }

 private:
  static size_t Index(int x, int y) { return static_cast<size_t>(y * kSide + x); }

  void Fill(const glm::mat3& corners, const glm::mat3& normals, Vector3 colour) {
    const glm::mat3 flat(Vector3(Vector2(corners[0]), 1), Vector3(Vector2(corners[1]), 1),
                         Vector3(Vector2(corners[2]), 1));
    // Triangles seen edge-on have almost no area and no usable inverse.
    if (std::fabs(glm::determinant(glm::dmat3(flat))) < 1e-3) return;
    const glm::dmat3 toShares = glm::inverse(glm::dmat3(flat));
    const glm::ivec2 low = glm::max(glm::ivec2(glm::min(corners[0], glm::min(corners[1], corners[2]))), 0);
    const glm::ivec2 high =
        glm::min(glm::ivec2(glm::max(corners[0], glm::max(corners[1], corners[2]))), kSide - 1);
    for (int y = low.y; y <= high.y; ++y)
      for (int x = low.x; x <= high.x; ++x) {
        const Vector3 shares(toShares * glm::dvec3(x + 0.5, y + 0.5, 1));
        const float nearness = (corners * shares).z;
        // Inside a triangle no share is negative, whichever way it winds, so faces turned away are
        // drawn too.
        if (std::min({shares.x, shares.y, shares.z}) < 0 || nearness < mNearness[Index(x, y)]) continue;
        const float up = glm::normalize(normals * shares).y;
        mNearness[Index(x, y)] = nearness;
        // Upright faces get 0.82 of the colour. Those facing up get 1.27 of it plus 0.12, which
        // lifts even dark parts: 0.07 becomes 0.21.
        mColours[Index(x, y)] = Vector4(colour * (0.82f + 0.45f * up) + 0.12f * Clamp01(up), 1);
      }
  }

  float mScale;
  Vector2 mOrigin;
  std::vector<Vector4> mColours = std::vector<Vector4>(kSide * kSide, Vector4(0));
  std::vector<float> mNearness = std::vector<float>(kSide * kSide, -100);
};

}  // namespace

Image MakeCarPin(const CarModel& car) {
  SideView view(car.Body.GetBounds());
  view.Draw(car.Body, {0.93f, 0.95f, 1});
  view.Draw(car.Glass, {0.06f, 0.07f, 0.13f});
  view.Draw(car.Details, Vector3(0.07f));
  view.Draw(car.Lamps, {1, 0.55f, 0.2f});
  for (const CarModel::Wheel* wheel : {&car.Front, &car.Rear}) {
    view.Draw(wheel->Tyre, Vector3(0.07f), wheel->Place);
    view.Draw(wheel->Rim, Vector3(0.85f), wheel->Place);
  }
  return view.Picture();
}
