// Shots that are played one after another. Its object is tagged "Sequence", and gives it its name.
//
//   { "name": "Garage_Sequence", "tag": "Sequence", "components": [ { "ShotSequence": {} } ], "children": [
//     { "name": "Nose", "position": [2, 0.6, 4], "components": [ { "BaseShot": {} }, { "DefaultPosition": {} },
//       { "LookAtTransform": { "Target": "/Car" } }, { "Timer": { "Duration": 4 } } ] } ] }
#pragma once

#include "race_scene/cameras/base_shot.h"

class ShotSequence : public Component {
 public:
  void Activate(bool longVersion);
  void PlayShot(int index);
  bool OnUpdate(CameraState& result);  // true while it runs
  void UnPause();                      // goes on with the shot after CurrentShot
  Ref<BaseShot> ActiveShot() const { return mPlayed.at(static_cast<size_t>(CurrentShot)); }

  // Left out: those of its children. With random shots: first these, of which the long version plays some; then
  // the one that the short version plays in their place; then what both play.
  std::vector<Ref<BaseShot>> shots;
  int NumRandomShots = 0, NumRandomShotsToPlay = 0;

  bool PauseBetweenShots = false;
  bool Paused = false;  // it waits between two shots
  int CurrentShot = 0;

 private:
  void ChooseShots(bool longVersion);
  bool IsAtLastShot() const { return CurrentShot >= static_cast<int>(mPlayed.size()) - 1; }

  std::vector<Ref<BaseShot>> mPlayed;

  FIELDS(Component, shots, NumRandomShots, NumRandomShotsToPlay, PauseBetweenShots)
};
