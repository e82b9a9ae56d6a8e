#include "race_scene/states/race_state_exit.h"

// STAND-IN: it does nothing yet.
void RaceStateExit::Enter() {}
void RaceStateExit::FixedUpdate() {}
