// From the green light until both cars have a time. Who has won is decided as the player crosses the line.
#pragma once

#include <optional>

#include "race_scene/race/race_state_machine.h"

class BubbleMessage;
class CarPhysics;

class RaceStateRace : public RaceStateBase {
 public:
  explicit RaceStateRace(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::race) {}

  void Enter() override;
  void Exit() override;
  void FixedUpdate() override;
  bool HasHumanTimeBeenSet() const override { return mHumanTime.has_value(); }
  void HandleGearShiftTutorial();  // for a race that teaches the lights; none does so yet

  // A dead heat, up to a thousandth of a second behind, is the player's: the opponent then gets his time.
  static bool IsWinner(float humanTime, float& aiTime);

 private:
  void UpdateTension();
  void StopTension();
  void HumanFinishes();
  void WatchOpponentFinish();
  void GrabScreenshot() const;
  void Decide();
  void TellOfOpponent();
  void UpdateProfile(bool won) const;

  CarPhysics *mHuman = nullptr, *mOpponent = nullptr;
  float mRaceDistance = 0;
  std::optional<float> mHumanTime;
  float mAiFinishTime = 0, mAiFinishSpeed = 0;  // seconds, mph; worked out while he is on his way
  bool mAiTimeSet = false;                      // or there is none to wait for
  float mFinishTimer = 0;                       // seconds since the player finished
  bool mRaceStarted = false;
  bool mStartedTensionLoop = false, mStoppedTensionLoop = false;
  Ref<BubbleMessage> mShiftTutorialMessage;  // of HandleGearShiftTutorial
};
