/*
 * Places a camera at a fixed offset from a car or another object and aims it there.
 * RaceCameraDebug only fills in a state, while FollowCam moves the camera's own object in each
 * frame.
 */
#include "race_scene/spare/more_race_camera.h"

#include "engine/draw/camera.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceCameraDebug)
COMPONENT(FollowCam)

void RaceCameraDebug::Film(CameraState& state) {
  state.position = LocalCar() + cameraOffset;
  state.LookAt(LocalCar() + cameraLookatOffset);
}

void FollowCam::OnFrame() {
  // Once found, the player's car is kept and not looked up again to replace it.
  if (const Ref local = CompetitorManager::Instance()->LocalCompetitor(); local && !ObjectToFollow)
    ObjectToFollow = local->SceneObject;
  const Camera* camera = Get<Camera>() ? Get<Camera>().Get() : Camera::Main();
  if (!ObjectToFollow || !camera) return;
  // The offset lies along the world's axes, so the camera doesn't swing round when the object
  // turns. It has to be moved before it is aimed.
  camera->Owner()->SetPosition(ObjectToFollow->Position() + Vector3(Distance, Height, 0));
  camera->Owner()->LookAt(ObjectToFollow->Position() + targetOffset);
}
