/*
 * Switches camera flashes on at random places in the crowds' boxes, while its own object is
 * active. Starting and stopping switch that whole object; it is off after creation, and stays off
 * without crowds.
 */
#include "race_scene/strip/race_crowds_manager.h"

#include "engine/base/random.h"
#include "engine/object/time.h"

COMPONENT(RaceCrowdsManager)

void RaceCrowdsManager::OnCreate() {
  for (size_t i = 0; i < std::min(crowdBoundsPositions.size(), crowdBoundsSizes.size()); ++i) {
    const Vector3 half = crowdBoundsSizes[i] * 0.5f;
    mCrowds.push_back({crowdBoundsPositions[i] - half, crowdBoundsPositions[i] + half});
  }
  StopFlashes();
}

void RaceCrowdsManager::StartFlashes() {
  Owner()->SetActive(!mCrowds.empty());
}

void RaceCrowdsManager::StopFlashes() {
  Owner()->SetActive(false);
}

void RaceCrowdsManager::OnFrame() {
  if (mCrowds.empty() || cameraFlashes.empty()) return;
  // A turn comes every 0.01 to 0.02 seconds, so one frame of 0.033 takes two or more. What is left
  // on the timer carries over.
  for (mNextFlashTimer -= Time::Delta(); mNextFlashTimer < 0;
       mNextFlashTimer += GameRandom().Range(0.01f, 0.02f))
    StartFlash();
}

// The flashes take turns. Each stands in the upper half of a crowd, on the side that faces the cameras.
void RaceCrowdsManager::StartFlash() {
  const Ref flash = cameraFlashes[mNextFlash];
  // If the next in line is still active, this turn is dropped and the line does not move on.
  if (flash->ActiveFlag()) return;
  const Bounds& crowd = GameRandom().Pick(mCrowds);
  const float y = GameRandom().Range(crowd.Centre().y, crowd.Max.y);
  const float z = GameRandom().Range(crowd.Min.z, crowd.Max.z);
  flash->SetPosition({std::max(crowd.Min.x, crowd.Max.x), y, z});
  flash->SetActive(true);
  mNextFlash = (mNextFlash + 1) % cameraFlashes.size();
}
