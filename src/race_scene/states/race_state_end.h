// The cars roll on past the line: won or lost, what others have to say to that, and then the results.
#pragma once

#include "race_scene/race/race_state_machine.h"
#include "race_scene/states/feature_race_pop_ups.h"

class RaceStateEnd : public RaceStateBase {
 public:
  explicit RaceStateEnd(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::end) {}

  void Enter() override;
  void FixedUpdate() override;
  void FinishRace();

 private:
  void ShowWinOrLose();
  void LaunchRaceResultsScreen();

  FeatureRacePopUps mFeaturePopUps;
  float mTimer = 0;
  bool mShowResults = false, mTriggeredWinLose = false, mShownTaunt = false, mStartedFeatureCupPopup = false;
};
