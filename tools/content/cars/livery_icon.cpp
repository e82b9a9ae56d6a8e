/*
 * Paints a car with its livery into a small picture, keeping a depth for each sample.
 * MakeLiveryIcon fits the view to the body and details, sends the parts through Canvas::Draw, and
 * lets Smoothed average the samples at the end. The places as seen decide pixel and depth, while
 * the colour is asked for with places in the car's own space, where PaintAt looks them up in the
 * stamps. The depths are shared by all calls of Draw, so nearer parts hide farther ones whatever
 * their order.
 */
#include "content/cars/livery_icon.h"

#include "content/cars/triangle_pixels.h"
#include "content/mesh_making.h"
#include "content/pictures/clear_pixels.h"

namespace {

constexpr int kWidth = 300, kHeight = 168, kSamples = 3;  // each way, for a pixel
constexpr Colour kPaint{0.2f, 0.36f, 0.6f}, kDark{0.07f, 0.075f, 0.085f}, kGlass{0.1f, 0.13f, 0.17f};

class Canvas {
 public:
  using Surface = std::function<Colour(Vector3 place)>;

  explicit Canvas(const MeshData& body) : mImage(kWidth * kSamples, kHeight * kSamples) {
    mView = MatrixOf(Vector3(0), FromEuler({-26, 0, 0}) * FromEuler({0, -118, 0}), Vector3(1));
    MeshData seen;
    seen.Add(body, mView);
    const Vector3 size = seen.GetBounds().Size(), middle = seen.GetBounds().Centre();
    // The smaller of both scales lets the whole car fit. A height of 0.9 around 0.52 spans 0.07 to
    // 0.97 of the picture.
    const float scale = kSamples * std::min(kWidth * 0.95f / size.x, kHeight * 0.9f / size.y);
    const Vector3 centre(kWidth * kSamples / 2, kHeight * kSamples * 0.52f, 0);
    mView = MatrixOf(centre - middle * scale, Quaternion(1, 0, 0, 0), Vector3(scale)) * mView;
    mDepths.resize(mImage.Pixels.size() / 4, 1e9f);
  }

  void Draw(const MeshData& mesh, const Surface& surface) {
    MeshData seen;
    seen.Add(mesh, mView);
    const Vector3 light = glm::normalize(Vector3(-0.4f, 0.8f, 0.45f));
    ForEachPixelOf(
        seen, [&](uint32_t corner) { return Vector2(seen.Positions[corner]); }, {mImage.Width, mImage.Height},
        [&](int x, int y, const InTriangle& at) {
          float& depth = mDepths[static_cast<size_t>(y * mImage.Width + x)];
          // Smaller z is nearer. At equal depth the later mesh wins.
          if (at.Mixed(seen.Positions).z > depth) return;
          depth = at.Mixed(seen.Positions).z;
          const float lit = 0.72f + 0.4f * glm::dot(at.Mixed(mesh.Normals), light);
          mImage.Set(x, y, (surface(at.Mixed(mesh.Positions)) * lit).WithAlpha(1));
        });
  }
  void Draw(const MeshData& mesh, Colour colour) {
    Draw(mesh, [=](Vector3) { return colour; });
  }

  Image Smoothed() const {
    Image icon(kWidth, kHeight);
    for (int y = 0; y < kHeight; ++y)
      for (int x = 0; x < kWidth; ++x) {
        Colour sum = Colours::Clear;
        for (int i = 0; i < kSamples * kSamples; ++i)
          sum = sum + mImage.At(x * kSamples + i % kSamples, y * kSamples + i / kSamples);
        // Only covered samples have alpha, so dividing by their number keeps the empty ones from
        // darkening the edges: 3 covered of 9 give their mean colour at an alpha of 1/3.
        if (sum.A > 0) icon.Set(x, y, (sum * (1 / sum.A)).WithAlpha(sum.A / (kSamples * kSamples)));
      }
    SpreadEdges(icon);
    return icon;
  }

 private:
  Image mImage;
  std::vector<float> mDepths;
  Matrix4 mView{1};
};

Colour PaintAt(Vector3 place, std::span<const LiveryStamp> stamps) {
  Colour colour = kPaint;
  for (const LiveryStamp& stamp : stamps) {
    // A symmetric stamp has its projector on the -x side, so the other half of the car is folded
    // over to it.
    const Vector3 at =
        stamp.CarToPicture * Vector4(stamp.IsSymmetric ? -std::abs(place.x) : place.x, place.y, place.z, 1);
    if (std::max(std::abs(at.x), std::abs(at.y)) > 1 || at.z > 1) continue;
    const glm::ivec2 pixel((Vector2(at) * 0.5f + 0.5f) * Vector2(stamp.Picture.Width, stamp.Picture.Height));
    const Colour over = stamp.Picture.At(pixel.x, pixel.y);
    // Later stamps lie over earlier ones.
    colour = Lerp(colour, over, over.A);
  }
  return colour;
}

}  // namespace

Image MakeLiveryIcon(const CarModel& car, std::span<const LiveryStamp> stamps) {
  MeshData whole = car.Body;
  whole.Add(car.Details);
  Canvas canvas(whole);
  canvas.Draw(car.Body, [&](Vector3 place) { return PaintAt(place, stamps); });
  canvas.Draw(car.Details, kDark);
  canvas.Draw(car.Glass, kGlass);
  canvas.Draw(car.Lamps, Colours::Grey);
  for (const CarModel::Wheel* wheel : {&car.Front, &car.Rear}) {
    // This mirrors both the wheel's place and its shape.
    const Vector3 left(-1, 1, 1);
    canvas.Draw(Placed(wheel->Tyre, wheel->Place * left, {}, left), kDark);
    canvas.Draw(Placed(wheel->Rim, wheel->Place * left, {}, left), Colour(0.7f, 0.7f, 0.72f));
  }
  return canvas.Smoothed();
}
