/*
 * Reads the spots of a flare from JSON and lays them out as quads for the camera being drawn.
 * Submit finds the light's place in the view, asks IsCovered whether a blocker stands before it,
 * and moves a strength kept between calls towards 0 or 1. While some strength is left, each spot
 * becomes four corners just beyond the near plane.
 */
#include "engine/draw/lens_flare.h"

#include <algorithm>
#include <cmath>

#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/draw/draw_list.h"
#include "engine/object/content.h"
#include "engine/object/time.h"

COMPONENT(LensFlare)

namespace {

// Null only when the file is missing; one that yields no JSON object gives a flare without spots.
std::shared_ptr<Resource> LoadFlare(const std::string& path) {
  const std::string file = "flares/" + path + ".json";
  if (!Content::Exists(file)) return nullptr;
  auto flare = std::make_shared<Flare>();
  if (const JsonDictPtr json = Content::ReadObject(file))
    ReadRecord(*json, *flare, [&](const JsonProblem& problem) {
      LogError("{0}:{1}: {2}: {3}", file, problem.Line, problem.Field, problem.Text);
    });
  return flare;
}
ASSET_KIND(Flare, "flare", LoadFlare)

}  // namespace

// It decides by itself whether it is in view.
Bounds LensFlare::LocalBounds() const {
  return {Vector3(-1e6f), Vector3(1e6f)};
}

bool LensFlare::IsCovered(Vector3 light, Vector3 camera) const {
  const Vector3 way = light - camera;
  const Ray ray{camera, glm::normalize(way)};
  for (const Ref<Collider>& blocker : Blockers)
    if (blocker && blocker->Hit(ray, glm::length(way))) return true;
  return false;
}

void LensFlare::Submit(DrawList& list) {
  if (!Look || Materials.empty() || !Materials[0]) return;
  const Camera& camera = list.GetCamera();
  const Vector3 eye = camera.Owner()->Position();
  // A directional light is put against its own direction, within the far plane: with Far 1000 it
  // stands 900 units from the eye.
  const Vector3 light = Directional ? eye - Owner()->Forward() * (camera.Far * 0.9f) : Owner()->Position();
  const Vector3 seen = camera.WorldToView(light);
  // A window taller than cameras are placed for shows more of the sky. What shines up there blinds nobody.
  constexpr float kUsualAspect = 16.0f / 9;
  // At an aspect of 0.5625 this is about 0.16, so only heights from 0.34 to 0.66 count as in view.
  const float halfHeight = 0.5f * std::min(1.0f, camera.Aspect() / kUsualAspect);
  const bool inView =
      seen.z > camera.Near && seen.x > 0 && seen.x < 1 && std::abs(seen.y - 0.5f) < halfHeight;
  const float wanted = inView && !IsCovered(light, eye) ? 1.0f : 0.0f;
  // The first call has no earlier time to measure from; the huge step then sets the strength at
  // once instead of fading it.
  const float seconds = mFadedAt < 0 ? 1e6f : static_cast<float>(Time::RealNow() - mFadedAt);
  mStrength = MoveTowards(mStrength, wanted, seconds / std::max(FadeTime, 0.001f));
  mFadedAt = Time::RealNow();
  if (mStrength <= 0 || seen.z <= camera.Near) return;

  const float depth = camera.Near * 1.5f, aspect = camera.Aspect();
  mCorners.clear();
  const Vector2 middle(0.5f, 0.5f), place(seen);
  // Measured in heights of the view, so that a turned picture keeps its right angles on a wide
  // window; the division by aspect below undoes it.
  Vector2 outwards = (place - middle) * Vector2(aspect, 1);
  outwards = glm::length(outwards) > 0 ? glm::normalize(outwards) : Vector2(0, 1);
  for (const FlareSpot& spot : Look->Spots) {
    const Vector2 centre = LerpUnclamped(place, middle, spot.Place);
    // x is y turned a quarter clockwise: (0, 0.05) gives (0.05, 0).
    const Vector2 y = (spot.Turns ? outwards : Vector2(0, 1)) * spot.Size * 0.5f, x(y.y, -y.x);
    Colour tint = spot.Tint * Tint;
    tint.A *= Brightness * mStrength;
    const Vector2 corners[] = {{-1, -1}, {-1, 1}, {1, 1}, {1, -1}};
    for (const Vector2& corner : corners) {
      QuadVertex vertex;
      const Vector2 at = centre + (x * corner.x + y * corner.y) / Vector2(aspect, 1);
      vertex.Position = camera.ViewToWorld({at, depth});
      vertex.Tint = tint;
      vertex.Uv = {spot.Picture.X + (corner.x + 1) * 0.5f * spot.Picture.Width,
                   spot.Picture.Y + (corner.y + 1) * 0.5f * spot.Picture.Height};
      mCorners.push_back(vertex);
    }
  }
  list.AddQuads(mCorners, *Materials[0], Matrix4(1), {eye, eye}, 0);
}
