/*
 * Smooths the cars' edges in the finished picture. After the camera has drawn, Smooth gets a
 * rectangle on the screen for each visible car, copies those parts into a borrowed target, and
 * draws them back through the edge material. All copying comes before any drawing, so where cars
 * overlap each reads the picture as it was.
 */
#include "visuals/car/car_edges.h"

#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh.h"
#include "engine/draw/same_picture.h"
#include "engine/object/world.h"
#include "visuals/car/car_visuals.h"

COMPONENT(CarEdges)

namespace {

constexpr float kMargin = 2;  // pixels that the blur reaches beyond those that it draws

// All that the camera sees of a body and the wheels below it; on the screen, from 0 to 1.
std::optional<Rect> Covering(const Collider& body, const Camera& camera) {
  // Starts inside out: if no corner counts, low stays above high and the result is empty.
  Vector2 low(1), high(0);
  for (int corner = 0; corner < 8; ++corner) {
    // The three bits of the number choose the side on x, y and z: corner 5 is high in x, low in y
    // and high in z.
    Vector3 place = body.Centre + body.Size * (Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - 0.5f);
    // The lower corners go down to the object's own zero height, to take in the wheels.
    if (place.y < body.Centre.y) place.y = 0;
    const Vector3 seen = camera.WorldToView(Vector3(body.Owner()->WorldMatrix() * Vector4(place, 1)));
    // A corner before the near plane has no useful place on the screen.
    if (seen.z < camera.Near) continue;
    low = glm::min(low, Vector2(seen));
    high = glm::max(high, Vector2(seen));
  }
  const Vector2 corner(camera.View.X, camera.View.Y), size(camera.View.Width, camera.View.Height);
  // Cut to the view first, then moved into the view's part of the screen: 0.5 in a view that
  // starts at 0.5 and is 0.5 wide becomes 0.75.
  low = corner + glm::max(low, 0.0f) * size;
  high = corner + glm::min(high, 1.0f) * size;
  if (low.x >= high.x || low.y >= high.y) return {};
  return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

// In whole pixels, and with the margin.
Rect PixelsOf(const Rect& covered, Vector2 size) {
  const Vector2 corner(covered.X, covered.Y), extent(covered.Width, covered.Height);
  // Rounded outwards: 10.3 to 20.2 becomes 8 to 23, cut off at the screen's edges.
  const Vector2 low = glm::max(glm::floor(corner * size) - kMargin, 0.0f),
                high = glm::min(glm::ceil((corner + extent) * size) + kMargin, size);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

void CarEdges::OnCreate() {
  mMaterial = Material::Make("Effects/SmoothEdges");
  Get<Camera>()->AfterDraw.Add(this, &CarEdges::Smooth);
}

void CarEdges::Smooth(Camera& camera) {
  if (!IsActive() || !Draw::IsRunning() || !Draw::IsWatched() || camera.Target || Draw::Samples() > 1) return;
  std::vector<Rect> covered;
  for (const CarVisuals* car : World::FindAll<CarVisuals>())
    if (const Ref body = car->BodyCollider(); body && camera.SeesLayer(car->Owner()->Layer()))
      if (const std::optional seen = Covering(*body, camera)) covered.push_back(*seen);

  const RenderTarget& screen = *Draw::ScreenTarget();
  const Vector2 size(screen.PixelWidth(), screen.PixelHeight());
  const Asset<RenderTarget> copy = RenderTarget::Borrow(screen.PixelWidth(), screen.PixelHeight());
  for (const Rect& car : covered) {
    const SamePicture::Within here(PixelsOf(car, size));
    Draw::CopyPart(screen, *copy, PixelsOf(car, size));
  }
  mMaterial->SetMainTexture(copy);
  const TargetScope wholeScreen(nullptr);
  for (const Rect& car : covered) {
    const SamePicture::Within here(PixelsOf(car, size));
    // The quad covers the car without the margin, which is only there to be read. Places from 0 to
    // 1 become -1 to 1, so sizes double: a width of 0.25 becomes 0.5.
    Draw::NowUnprojected(
        *Mesh::UnitQuad(),
        MatrixOf({car.Centre() * 2.0f - 1.0f, 0}, Quaternion(1, 0, 0, 0), {car.Width * 2, car.Height * 2, 1}),
        *mMaterial);
  }
  // Otherwise the material would hold on to the borrowed copy.
  mMaterial->SetMainTexture(nullptr);
}
