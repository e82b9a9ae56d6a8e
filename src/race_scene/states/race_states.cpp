// All states of a race, for its state machine.
#include "engine/base/at_start.h"
#include "race_scene/states/race_state_countdown.h"
#include "race_scene/states/race_state_end.h"
#include "race_scene/states/race_state_enter.h"
#include "race_scene/states/race_state_exit.h"
#include "race_scene/states/race_state_pre_countdown.h"
#include "race_scene/states/race_state_race.h"
#include "race_scene/states/race_state_setup.h"

// The fold over the comma runs from left to right, so the states stand in the vector in the order
// of the template's arguments. Each type needs a constructor that takes the machine.
template <class... Each>
static RaceStateMachine::States Make(RaceStateMachine& machine) {
  RaceStateMachine::States states;
  (states.push_back(std::make_unique<Each>(machine)), ...);
  return states;
}

// Hands over a function, not states: each call builds a new set for its machine.
AT_START {
  RaceStateMachine::AllStates.AnswerWith(
      &Make<RaceStateSetup, RaceStateEnter, RaceStatePreCountdown, RaceStateCountdown, RaceStateRace,
            RaceStateEnd, RaceStateExit>);
}
