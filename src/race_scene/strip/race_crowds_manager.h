// The cameras that flash in the stands while a race runs.
#pragma once

#include <vector>

#include "core/singleton.h"

class RaceCrowdsManager : public LastMade<RaceCrowdsManager> {
 public:
  void StartFlashes();
  void StopFlashes();

  std::vector<Vector3> crowdBoundsPositions, crowdBoundsSizes;  // boxes full of people: middles and sizes
  std::vector<Ref<SceneObject>> cameraFlashes;                  // each switches itself off: FlashBulbFlare

 private:
  void OnCreate() override;
  void OnFrame() override;
  void StartFlash();

  std::vector<Bounds> mCrowds;
  size_t mNextFlash = 0;
  float mNextFlashTimer = 0;

  FIELDS(Component, crowdBoundsPositions, crowdBoundsSizes, cameraFlashes)
};
