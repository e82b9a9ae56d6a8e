#include "race_scene/cameras/race_camera.h"

#include "engine/draw/camera.h"
#include "handover/race.h"
#include "race_scene/competitor_manager.h"
#include "race_scene/race_controller.h"

COMPONENT(RaceCameraEnd)
COMPONENT(RaceCameraDebug)
COMPONENT(FollowCam)

void RaceCamera::OnActivate() {
  const Ref competitors = CompetitorManager::Instance();
  mLocal = RaceController::Instance() ? competitors->LocalCompetitor() : nullptr;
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
  return LocalCar().z - mOther->SceneObject->Position().z;
}

void RaceCameraEnd::Film(CameraState& state) {
  state.position = StartPos;
  state.rotation = FromEuler(StartRot);
}

void RaceCameraDebug::Film(CameraState& state) {
  state.position = LocalCar() + cameraOffset;
  state.LookAt(LocalCar() + cameraLookatOffset);
}

void FollowCam::OnFrame() {
  if (const Ref local = CompetitorManager::Instance()->LocalCompetitor(); local && !ObjectToFollow)
    ObjectToFollow = local->SceneObject;
  const Camera* camera = Get<Camera>() ? Get<Camera>().Get() : Camera::Main();
  if (!ObjectToFollow || !camera) return;
  camera->Owner()->SetPosition(ObjectToFollow->Position() + Vector3(Distance, Height, 0));
  camera->Owner()->LookAt(ObjectToFollow->Position() + targetOffset);
}
