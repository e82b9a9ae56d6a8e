/*
 * Keeps the list of active lights up to date as their activity changes, and rates how much one
 * matters at a place.
 */
#include "engine/draw/shading/light.h"

COMPONENT(Light)

namespace {

std::vector<Light*>& ActiveLights() {
  static auto* lights = new std::vector<Light*>;
  return *lights;
}

}  // namespace

const std::vector<Light*>& Light::All() {
  return ActiveLights();
}

void Light::ActivityChanged() {
  // Taken out first, so that a light told twice is still listed once.
  std::erase(ActiveLights(), this);
  if (!IsDestroyed() && IsActive()) ActiveLights().push_back(this);
}

float Light::StrengthAt(Vector3 place) const {
  const float strength = std::max({Tint.R, Tint.G, Tint.B}) * Intensity;
  if (Kind == LightKind::Directional) return strength;
  // With a range of 10, a place 5 away has nearness 0.5 and gets a quarter of the strength. The
  // least range prevents a division by zero.
  const float nearness = 1 - Clamp01(glm::distance(place, Owner()->Position()) / std::max(Range, 0.001f));
  // Something large may still be lit at its edge.
  return strength * (nearness * nearness + 0.0001f);
}
