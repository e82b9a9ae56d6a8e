// What the behaviours that film a race have in common: its cars. Outside a race they leave the camera alone.
#pragma once

#include "race_scene/cameras/base_behaviour.h"

class RaceCompetitor;

class RaceCamera : public BaseBehaviour {
 public:
  void OnActivate() final;
  void OnUpdate(CameraState& state) final;  // the camera holds still while the game is paused

 protected:
  virtual void Begin() {}
  virtual void Film(CameraState& state) = 0;

  Vector3 LocalCar() const;
  float Gap() const;  // metres by which the player leads his opponent

  Ref<RaceCompetitor> mLocal, mOther;  // the second is null in a run with one car
};

// Stays where the strip is the backdrop of the results.
class RaceCameraEnd : public RaceCamera {
 public:
  Vector3 StartPos{70000.11f, 2.03f, 396.2f}, StartRot{351.58f, 298, 3};

 private:
  void Film(CameraState& state) override;

  FIELDS(RaceCamera, StartPos, StartRot)
};
