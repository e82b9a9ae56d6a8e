// Two more shots of the race's cameras.
// Would be used by a race's shots, in their templates.
#pragma once

#include "race_scene/cameras/base_behaviour.h"
#include "race_scene/cameras/race_camera.h"

// Goes along with the player's car, for looking at it closely.
class RaceCameraDebug : public RaceCamera {
 public:
  Vector3 cameraOffset{0}, cameraLookatOffset{0};

 private:
  void Film(CameraState& state) override;

  FIELDS(RaceCamera, cameraOffset, cameraLookatOffset)
};

// Keeps a camera beside an object without any sequence: its own, or the main one.
class FollowCam : public Component {
 public:
  Ref<SceneObject> ObjectToFollow;  // left out: the player's car
  float Distance = 0, Height = 0;
  Vector3 targetOffset{0};

 private:
  void OnFrame() override;

  FIELDS(Component, ObjectToFollow, Distance, Height, targetOffset)
};
