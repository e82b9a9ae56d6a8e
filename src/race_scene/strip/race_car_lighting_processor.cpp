/*
 * Each processor owns a light and, in a frame with a car and a weight other than 0, copies a
 * source into it and turns it to the car. The street kind takes the nearer of the two lamps around
 * the car's z; the sun kind has one source. The weight only decides whether this work is done: it
 * does not dim the result.
 */
#include "race_scene/strip/race_car_lighting_processor.h"

#include "visuals/car/car_visuals.h"

COMPONENT(RaceCarStreetLightingProcessor)
COMPONENT(RaceCarSunLightingProcessor)

namespace {

float ZOf(const Ref<Light>& light) {
  return light->Owner()->Position().z;
}

}  // namespace

void RaceCarLightingProcessor::OnCreate() {
  ResultLight = (new SceneObject(std::string(Class().Name) + " - Result", Owner()))->Add<Light>();
  SetEnabled(false);
}

void RaceCarLightingProcessor::SetTargetCar(CarVisuals* car) {
  mTargetCar = car;
  SetEnabled(car != nullptr);
}

void RaceCarLightingProcessor::OnFrame() {
  if (Weight != 0 && mTargetCar) Process();
}

void RaceCarLightingProcessor::Shine(const Light& source, float share) {
  Intensity = Clamp01(Intensity);
  ResultLight->Tint = source.Tint * (share * Intensity);
  ResultLight->Intensity = source.Intensity * share * Intensity;
  ResultLight->Owner()->LookAt(mTargetCar->Owner()->Position());
}

void RaceCarStreetLightingProcessor::Process() {
  if (StreetLights.size() < 2) return;
  const float z = TargetCar()->Owner()->Position().z;
  const auto [previous, next] = LightsAround(z);
  const float t = InverseLerp(ZOf(previous), ZOf(next), z);
  // Halfway between the lamps the source jumps from one to the other, so each curve has half the
  // way to itself: t 0.25 reads the fade-out at 0.5, and t 0.75 the fade-in at 0.5.
  const Light& lamp = t > 0.5f ? *next : *previous;
  ResultLight->Owner()->SetPosition(lamp.Owner()->Position());
  Shine(lamp, t > 0.5f ? LightFadeInCurve.At((t - 0.5f) * 2) : LightFadeOutCurve.At(t * 2));
}

// Beyond the ends of the row, the pair at that end.
std::pair<Ref<Light>, Ref<Light>> RaceCarStreetLightingProcessor::LightsAround(float z) const {
  // With lamps at 0, 20 and 40, z 25 steps next to 2 and gives the pair 20 and 40.
  size_t next = 1;
  while (next + 1 < StreetLights.size() && ZOf(StreetLights[next]) < z) ++next;
  return {StreetLights[next - 1], StreetLights[next]};
}

void RaceCarSunLightingProcessor::OnCreate() {
  RaceCarLightingProcessor::OnCreate();
  Weight = 1;
  if (!SunLight) return;
  ResultLight->Owner()->SetPosition(SunLight->Owner()->Position());
  ResultLight->Tint = SunLight->Tint;
  ResultLight->Intensity = SunLight->Intensity;
}
