/*
 * Keeps one object for each state and passes the fixed step to the current one alone. A change
 * runs the old state's Exit, then the new one's Enter, all within SetState.
 */
#include "race_scene/race/race_state_machine.h"

RaceController& RaceStateBase::Controller() const {
  return *mMachine.mController;
}

void RaceStateMachine::Initialise(RaceController& controller) {
  mController = &controller;
  for (std::unique_ptr<RaceStateBase>& state : AllStates(*this)) {
    // Each state is filed under its own id, so the order in which AllStates lists them doesn't
    // matter.
    const size_t place = static_cast<size_t>(state->Id());
    mStates[place] = std::move(state);
  }
  SetState(RaceStateEnum::setup);
}

void RaceStateMachine::SetState(RaceStateEnum id) {
  RaceStateBase* next = &GetState(id);
  // Asking for the present state doesn't enter it anew.
  if (next == mCurrent) return;
  if (mCurrent) mCurrent->Exit();
  // Changed before Enter runs, so that an Enter which asks for yet another state leaves from the
  // right one.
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
