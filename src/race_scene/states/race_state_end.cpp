#include "race_scene/states/race_state_end.h"

// STAND-IN: it does nothing yet.
void RaceStateEnd::Enter() {}
void RaceStateEnd::FixedUpdate() {}
