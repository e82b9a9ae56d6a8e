/*
 * Passes one camera state through the behaviours in list order, so that later ones build on
 * earlier ones, and runs until the shortest of their times is up.
 */
#include "race_scene/cameras/base_shot.h"

COMPONENT(BaseShot)

void BaseShot::Activate() {
  if (Behaviours.empty())
    for (BaseBehaviour* behaviour : Owner()->GetAll<BaseBehaviour>()) Behaviours.emplace_back(behaviour);
  // Back to the defaults, except for the focal point, which survives a restart.
  mCameraState = {.focalPoint = mCameraState.focalPoint};
  for (const Ref<BaseBehaviour>& behaviour : Behaviours) behaviour->OnActivate();
}

bool BaseShot::OnUpdate(CameraState& result) {
  for (const Ref<BaseBehaviour>& behaviour : Behaviours) behaviour->OnUpdate(mCameraState);
  result = mCameraState;
  return TimeToEnd() > 0;
}

float BaseShot::TimeToEnd() const {
  // Without behaviours it stays infinite, and the shot doesn't end by itself.
  float least = BaseBehaviour::kEndless;
  for (const Ref<BaseBehaviour>& behaviour : Behaviours)
    least = std::min(least, behaviour->TimeToEnd(mCameraState));
  return least;
}
