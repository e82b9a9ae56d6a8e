// Shows the panes with the drivers' names beside the cars, in step with the shots of the intro, and fades them on
// the grid.
#pragma once

#include "core/singleton.h"

class RaceStartInfoPane;

class RaceStartNames : public FirstMade<RaceStartNames> {
 public:
  enum class State { Idle, ShowingBackOfCars, ShowingCar1, StartGrid, FadeOff };

  void OnShotStart(int started, int total);
  void BackOfCarsShotActivate();
  void Car1ShotActivate();
  void Enable();
  void GridSideView();
  void FadeOff() { state = State::FadeOff; }
  void Disable();

  State state = State::Idle;

 private:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  Ref<RaceStartInfoPane> CarInfo1, CarInfo2;  // the player's, and the opponent's
  Ref<SceneObject> CarInfo1Intro, CarInfo2Intro, CarInfo1Grid, CarInfo2Grid;  // where they stand
  float fadeOffStart = 1;  // seconds on the grid before the fade

  float mFadeStartTimer = 0, mFadeOffTimer = 0;

  FIELDS(Component, CarInfo1, CarInfo2, CarInfo1Intro, CarInfo2Intro, CarInfo1Grid, CarInfo2Grid,
         fadeOffStart)
};
