#include "race_scene/race/race_state_machine.h"

#include "race_scene/states/race_state_countdown.h"
#include "race_scene/states/race_state_end.h"
#include "race_scene/states/race_state_enter.h"
#include "race_scene/states/race_state_exit.h"
#include "race_scene/states/race_state_pre_countdown.h"
#include "race_scene/states/race_state_race.h"
#include "race_scene/states/race_state_setup.h"

RaceController& RaceStateBase::Controller() const {
  return *mMachine.mController;
}

void RaceStateMachine::Initialise(RaceController& controller) {
  mController = &controller;
  AddState(std::make_unique<RaceStateSetup>(*this));
  AddState(std::make_unique<RaceStateEnter>(*this));
  AddState(std::make_unique<RaceStatePreCountdown>(*this));
  AddState(std::make_unique<RaceStateCountdown>(*this));
  AddState(std::make_unique<RaceStateRace>(*this));
  AddState(std::make_unique<RaceStateEnd>(*this));
  AddState(std::make_unique<RaceStateExit>(*this));
  SetState(RaceStateEnum::setup);
}

void RaceStateMachine::AddState(std::unique_ptr<RaceStateBase> state) {
  const size_t place = static_cast<size_t>(state->Id());
  mStates[place] = std::move(state);
}

void RaceStateMachine::SetState(RaceStateEnum id) {
  RaceStateBase* next = &GetState(id);
  if (next == mCurrent) return;
  if (mCurrent) mCurrent->Exit();
  mCurrent = next;
  mCurrent->Enter();
}

void RaceStateMachine::FixedUpdate() {
  if (mCurrent) mCurrent->FixedUpdate();
}

void RaceStateMachine::CleanDown() {
  for (const auto& state : mStates)
    if (state) state->CleanDown();
}
