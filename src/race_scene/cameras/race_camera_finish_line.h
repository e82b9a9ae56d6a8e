// Stands at the line and turns with the player's car. When the cars are close, it slows the whole game down as
// they cross.
#pragma once

#include "engine/base/curve.h"
#include "race_scene/cameras/race_camera.h"

class RaceCameraFinishLine : public RaceCamera {
 public:
  static inline bool closeRace = false;  // of the last finish: it stays for the results

  // Its view of the player's car at a place where that leads by so much, and how level the two are, from 0 to 1.
  struct View {
    CameraState State;
    float Level = 0;
  };
  View ViewOf(Vector3 car, float lead) const;

 private:
  void Begin() override;
  void Film(CameraState& state) override;
  void OnLateFrame() override;
  void OnDisable() override { EndSlowMotion(); }

  bool IsOnAir() const;
  void SlowDown(float slowness) const;
  void EndSlowMotion();

  Vector3 QuarterMileFinishPos{12, 2.6f, 404}, HalfMileFinishCamPos{12, 2.6f, 806};
  float fovFinishLine = 37, fovFinishLineZoomed = 25;
  Curve TimeBlend;  // how slow, from 0 to 1, over how level the car is

  float mOriginalFixedDelta = 0;
  float mSlowness = 0;
  bool mIsInSlowMotion = false;

  FIELDS(RaceCamera, QuarterMileFinishPos, HalfMileFinishCamPos, fovFinishLine, fovFinishLineZoomed,
         TimeBlend)
};
