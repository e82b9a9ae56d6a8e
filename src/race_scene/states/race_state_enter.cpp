#include "race_scene/states/race_state_enter.h"

// STAND-IN: it does nothing yet.
void RaceStateEnter::Enter() {}
void RaceStateEnter::Exit() {}
void RaceStateEnter::FixedUpdate() {}
