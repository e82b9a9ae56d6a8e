/*
 * Smooths the picture where cars are, once the camera has drawn. Smooth copies the screen, and
 * Covering turns each car's collider into a rectangle to be redrawn from that copy, since the
 * screen can't be read while it is written.
 */
#include "visuals/effects/car_edges.h"

#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh.h"
#include "engine/object/world.h"
#include "visuals/car/car_visuals.h"

COMPONENT(CarEdges)

namespace {

// Puts the unit square over all that the camera sees of a body and the wheels below it.
std::optional<Matrix4> Covering(const Collider& body, const Camera& camera) {
  // The limits start the wrong way round, so a body with no corner beyond the near plane leaves an
  // empty rectangle, which is refused below.
  Vector2 low(1), high(0);
  for (int corner = 0; corner < 8; ++corner) {
    // The bits of the number choose the sides: 5 is 101 in binary, so x and z are high and y is
    // low.
    Vector3 place = body.Centre + body.Size * (Vector3(corner & 1, corner >> 1 & 1, corner >> 2) - 0.5f);
    if (place.y < body.Centre.y) place.y = 0;
    const Vector3 seen = camera.WorldToView(Vector3(body.Owner()->WorldMatrix() * Vector4(place, 1)));
    if (seen.z < camera.Near) continue;
    low = glm::min(low, Vector2(seen));
    high = glm::max(high, Vector2(seen));
  }
  const Vector2 corner(camera.View.X, camera.View.Y), size(camera.View.Width, camera.View.Height);
  low = corner + glm::max(low, 0.0f) * size;
  high = corner + glm::min(high, 1.0f) * size;
  if (low.x >= high.x || low.y >= high.y) return {};
  // Views run from 0 to 1 but the target from -1 to 1: 0.5 to 1 gives centre 0.5 and width 1.
  return MatrixOf({low + high - 1.0f, 0}, Quaternion(1, 0, 0, 0), {(high - low) * 2.0f, 1});
}

}  // namespace

void CarEdges::OnCreate() {
  mMaterial = Material::Make("Effects/SmoothEdges");
  Get<Camera>()->AfterDraw.Add(this, &CarEdges::Smooth);
}

void CarEdges::Smooth(Camera& camera) {
  if (!IsActive() || !Draw::IsRunning() || !Draw::IsWatched() || camera.Target || Draw::Samples() > 1) return;
  const Asset<RenderTarget>& screen = Draw::ScreenTarget();
  const Asset<RenderTarget> copy = RenderTarget::Borrow(screen->PixelWidth(), screen->PixelHeight());
  Draw::Blit(screen, copy.Get());
  mMaterial->SetMainTexture(copy);
  const TargetScope wholeScreen(nullptr);
  for (const CarVisuals* car : World::FindAll<CarVisuals>())
    if (const Ref body = car->BodyCollider(); body && camera.SeesLayer(car->Owner()->Layer()))
      if (const std::optional place = Covering(*body, camera))
        Draw::NowUnprojected(*Mesh::UnitQuad(), *place, *mMaterial);
  mMaterial->SetMainTexture(nullptr);
}
