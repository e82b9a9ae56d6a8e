/*
 * Looks up both cars when the shot starts, then lets the derived camera's Film write the state in
 * each frame. Without a player's car neither Begin nor Film runs.
 */
#include "race_scene/cameras/race_camera.h"

#include "handover/race.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceCameraEnd)

void RaceCamera::OnActivate() {
  const Ref competitors = CompetitorManager::Instance();
  mLocal = RaceController::IfThere() ? competitors->LocalCompetitor() : nullptr;
  mOther = competitors->OtherCompetitor();
  if (mLocal) Begin();
}

void RaceCamera::OnUpdate(CameraState& state) {
  if (mLocal && mLocal->SceneObject && !Handover::Pause.isGamePaused) Film(state);
}

Vector3 RaceCamera::LocalCar() const {
  return mLocal->SceneObject->Position();
}

float RaceCamera::Gap() const {
  // The strip runs along z. Callers have to check mOther first, as it may be null.
  return LocalCar().z - mOther->SceneObject->Position().z;
}

void RaceCameraEnd::Film(CameraState& state) {
  state.position = StartPos;
  state.rotation = FromEuler(StartRot);
}
