// The views of the player's car between which RaceCameraGo chooses and blends. They stand on its object, before
// it, and leave the shot's own state alone. Places count from the car; angles are degrees.
#pragma once

#include "race_scene/cameras/race_camera.h"

class ReferenceCamera : public RaceCamera {
 public:
  const CameraState& GetState() const { return mState; }

 protected:
  void Follow(Vector3 offset, Vector3 angles, float fov) { mState.SetPRF(LocalCar() + offset, angles, fov); }

  CameraState mState;
};

// Stands beside the line, and turns after the car.
class RaceCameraStart : public ReferenceCamera {
  void Film(CameraState&) override;

  Vector3 StartPosition{6, 2.5f, 0.5f};  // in the world
  Vector3 TargetOffset{-2, 0, 1};
  FIELDS(ReferenceCamera, StartPosition, TargetOffset)
};

// For a player who is a little behind.
class RaceCameraBehind : public ReferenceCamera {
  void Film(CameraState&) override { Follow(posBehind, rotBehind, fovBehind); }

  Vector3 posBehind{4.5f, 1.6f, -1}, rotBehind{10, 300, 2};
  float fovBehind = 45;
  FIELDS(ReferenceCamera, posBehind, rotBehind, fovBehind)
};

// For a player who is a little ahead.
class RaceCameraInFront : public ReferenceCamera {
  void Film(CameraState&) override { Follow(posInFront, rotInFront, fovInFront); }

  Vector3 posInFront{4.5f, 2.72f, 2.5f}, rotInFront{18.8f, 254.3f, 0};
  float fovInFront = 43;
  FIELDS(ReferenceCamera, posInFront, rotInFront, fovInFront)
};

// For a player who is far ahead.
class RaceCameraWinning : public ReferenceCamera {
  void Film(CameraState&) override { Follow(posWinning, rotWinning, fovWinning); }

  Vector3 posWinning{4.2f, 1.55f, 4.9f}, rotWinning{8.3f, 225, 0};
  float fovWinning = 41;
  FIELDS(ReferenceCamera, posWinning, rotWinning, fovWinning)
};

// For a player who is far behind.
class RaceCameraLosing : public ReferenceCamera {
  void Film(CameraState&) override { Follow(posLosing, rotLosing, fovLosing); }

  Vector3 posLosing{4.2f, 1.55f, -2.6f}, rotLosing{8.3f, 306, 0};
  float fovLosing = 38;
  FIELDS(ReferenceCamera, posLosing, rotLosing, fovLosing)
};

// For two who are head to head just before the line.
class RaceCameraH2H : public ReferenceCamera {
  void Film(CameraState&) override { Follow(Position, {16, 260.86f, 3}, 24); }

  Vector3 Position{5.83f, 2.75f, 3.3f};
  FIELDS(ReferenceCamera, Position)
};
