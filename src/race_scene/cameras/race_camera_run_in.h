// The run-in to the line: the camera rides ahead of both cars, which catch up with it, and stops at its place at the
// line just before they come. There the finish line's camera takes over without a cut.
#pragma once

#include "race_scene/cameras/race_camera.h"

class RaceCameraFinishLine;

class RaceCameraRunIn : public RaceCamera {
 public:
  float TimeToEnd(const CameraState&) const override { return mHasEnded ? 0 : 1; }

 private:
  void Begin() override;
  void Film(CameraState& state) override;

  Quaternion LookAtBoth(Vector3 from, float finish) const;

  Ref<RaceCameraFinishLine> FinishLine;
  Vector3 StartPos{0};  // counted from the line
  float fovStart = 38;
  // Metres that the first car has to go: where the ride begins, where the view turns to the line, and the end.
  float BeginsBefore = 80, TurnsBefore = 28, EndsBefore = 8;
  float MostLead = 14;  // an opponent who is further ahead isn't waited for

  bool mHasEnded = false;

  FIELDS(RaceCamera, FinishLine, StartPos, fovStart, BeginsBefore, TurnsBefore, EndsBefore, MostLead)
};
