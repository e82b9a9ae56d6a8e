// Sets up the frontend whenever its scene is loaded, decides which screen comes first, and leads from there to a race.
#pragma once

#include "engine/object/component.h"

class SceneManagerFrontend : public Component {
 public:
  static void ButtonStart();  // every way to a race leads through here: see Handover::RaceWanted

 private:
  void OnCreate() override;
  static void GoToRace();
  void ShowFirstScreen();
  void ShowDailyBattleNotice();
  void DismissDriverBattleDialog() {}

  static inline bool FirstTime = true;  // until the frontend has been set up once in this run
};
