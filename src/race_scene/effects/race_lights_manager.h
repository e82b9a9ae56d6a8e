// Makes the strip's lamps pass over the cars: each car's own lights follow a row of points along its lane, full
// under a lamp and dark halfway to the next.
#pragma once

#include <vector>

#include "core/singleton.h"
#include "engine/base/colour.h"

class Light;

class RaceLightsManager : public LastMade<RaceLightsManager> {
 public:
  struct StreamLight {
    Vector3 Position{0};
    float Intensity = 1;
  };

  void ResetScene();  // takes the competitors' cars, and switches its object on
  // The nearest point, looked for around the present one, or everywhere for -1; -1 when there is none.
  static int FindBestLight(Vector3 position, const std::vector<Vector3>& stream, int currentLightIdx);
  static StreamLight StreamUpdate(Vector3 position, const std::vector<Vector3>& stream, int bestLightIdx);

  float diffuseLightIntensity = 2, specLightIntensity = 2;
  // By rising z. Where colours or intensities are fewer than the points, they repeat.
  std::vector<Vector3> humanStreamPositions, aiStreamPositions;
  std::vector<Colour> humanStreamColors, aiStreamColors;
  std::vector<float> humanStreamIntensities, aiStreamIntensities;
  Ref<SceneObject> humanCar, aiCar;

 private:
  struct Lane;

  void OnStart() override;
  void OnFrame() override;
  void Follow(const Lane& lane, int& currentLightIdx) const;

  int mHumanLightIdx = -1, mAiLightIdx = -1;

  FIELDS(Component, diffuseLightIntensity, specLightIntensity, humanStreamPositions, humanStreamColors,
         humanStreamIntensities, aiStreamPositions, aiStreamColors, aiStreamIntensities)
};
