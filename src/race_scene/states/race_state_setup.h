// Prepares a scene that was just loaded, behind the loading overlay: the cars one after the other, then the HUD.
#pragma once

#include "race_scene/race/race_state_machine.h"
#include "race_scene/states/race_car_loader.h"

class RaceStateSetup : public RaceStateBase {
 public:
  explicit RaceStateSetup(RaceStateMachine& machine) : RaceStateBase(machine, RaceStateEnum::setup) {}

  void Enter() override;
  void FixedUpdate() override;
  void CleanDown() override;

 private:
  enum class Step { WaitingForDatabase, WaitingForHumanCar, WaitingForAiCar };

  void CreateHUD();
  void Finish();

  Step mStep = Step::WaitingForDatabase;
  RaceCarLoader mHuman, mOpponent;
  std::vector<std::string> mCameraLayers;
};
