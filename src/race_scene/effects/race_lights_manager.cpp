/*
 * Moves a diffuse light to the nearer lamp of a car's lane and dims it, together with the specular
 * one, by the distance to that lamp. ResetScene has to hand over the cars first; until then
 * OnStart keeps the object switched off. Each frame, Follow runs once per lane: FindBestLight
 * updates the lane's index, and StreamUpdate turns it into a place and a brightness.
 */
#include "race_scene/effects/race_lights_manager.h"

#include <cmath>

#include "engine/draw/shading/light.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/strip/race_environment_settings.h"

COMPONENT(RaceLightsManager)

namespace {

template <class T>
T Repeating(const std::vector<T>& values, int index, T fallback) {
  // The index must not be negative, as the cast would make it huge. With three values, lamp 7
  // takes 7 % 3 = 1, the second.
  return values.empty() ? fallback : values[static_cast<size_t>(index) % values.size()];
}

}  // namespace

// Holds references to the manager's lists, so it must not outlive them; OnFrame builds one afresh
// for each call of Follow.
struct RaceLightsManager::Lane {
  Ref<SceneObject> Car;
  const std::vector<Vector3>& Positions;
  const std::vector<Colour>& Tints;
  const std::vector<float>& Intensities;
  Ref<Light> Diffuse, Specular;
};

void RaceLightsManager::OnStart() {
  if (!humanCar) Owner()->SetActive(false);
}

void RaceLightsManager::ResetScene() {
  const auto carOf = [](const Ref<RaceCompetitor>& competitor) {
    return competitor ? competitor->SceneObject : nullptr;
  };
  humanCar = carOf(CompetitorManager::Instance()->LocalCompetitor());
  aiCar = carOf(CompetitorManager::Instance()->OtherCompetitor());
  // Makes the next search cover the whole row, since a car put back on the grid may be far from
  // its last lamp.
  mHumanLightIdx = mAiLightIdx = -1;
  Owner()->SetActive(true);
}

void RaceLightsManager::OnFrame() {
  const Ref rig = RaceEnvironmentSettings::IfThere();
  if (!rig) return;
  Follow({humanCar, humanStreamPositions, humanStreamColors, humanStreamIntensities,
          rig->CarDirectionalLight_Human2, rig->CarSpecLight_Human},
         mHumanLightIdx);
  Follow({aiCar, aiStreamPositions, aiStreamColors, aiStreamIntensities, rig->CarDirectionalLight_AI2,
          rig->CarSpecLight_AI},
         mAiLightIdx);
}

void RaceLightsManager::Follow(const Lane& lane, int& currentLightIdx) const {
  // An empty row has to stop here: FindBestLight would return -1, which StreamUpdate can't use as
  // an index.
  if (!lane.Car || lane.Positions.empty()) return;
  const Vector3 car = lane.Car->Position();
  currentLightIdx = FindBestLight(car, lane.Positions, currentLightIdx);
  const StreamLight lamp = StreamUpdate(car, lane.Positions, currentLightIdx);
  const float intensity = Repeating(lane.Intensities, currentLightIdx, 1.0f) * lamp.Intensity;

  lane.Diffuse->Owner()->SetPosition(lamp.Position);
  lane.Diffuse->Owner()->LookAt(car);
  lane.Diffuse->Tint = Repeating(lane.Tints, currentLightIdx, Colours::White);
  lane.Diffuse->Intensity = intensity * diffuseLightIntensity;
  if (const Ref shared = RaceEnvironmentSettings::Instance()->CarSpecLight)
    lane.Specular->Tint = shared->Tint;
  lane.Specular->Intensity = intensity * specLightIntensity;
}

int RaceLightsManager::FindBestLight(Vector3 position, const std::vector<Vector3>& stream,
                                     int currentLightIdx) {
  const int count = static_cast<int>(stream.size());
  // From lamp 10 the search covers 7 to 12, as the end is left out. A car can therefore gain at
  // most two lamps in a frame. On a tie the earlier lamp wins.
  const int end = currentLightIdx < 0 ? count : std::min(count, currentLightIdx + 3);
  const auto distanceTo = [&](int i) { return glm::distance(position, stream[static_cast<size_t>(i)]); };
  int best = -1;
  for (int i = std::max(0, currentLightIdx - 3); i < end; ++i)
    if (best < 0 || distanceTo(i) < distanceTo(best)) best = i;
  return best;
}

RaceLightsManager::StreamLight RaceLightsManager::StreamUpdate(Vector3 position,
                                                               const std::vector<Vector3>& stream,
                                                               int bestLightIdx) {
  // Stands in for a neighbour before the first lamp and after the last, so the light also fades
  // out there.
  constexpr Vector3 kBeyondTheEnds{0, 0, 30};
  const auto best = static_cast<size_t>(bestLightIdx);
  const size_t ahead = position.z < stream.at(best).z ? best : best + 1;
  const Vector3 previous = ahead > 0 ? stream[ahead - 1] : stream.front() - kBeyondTheEnds;
  const Vector3 next = ahead < stream.size() ? stream[ahead] : stream.back() + kBeyondTheEnds;
  const float t = InverseLerp(previous.z, next.z, position.z);
  // With lamps at z 0 and 40, a car at 10 has t = 0.25 and gets the first lamp at sqrt(0.5), about
  // 0.71. At 20 the intensity is 0, so the jump to the next lamp happens in the dark.
  return {t >= 0.5f ? next : previous, std::sqrt(std::abs(2 * t - 1))};
}
