#include "race_scene/states/race_state_countdown.h"

// STAND-IN: it does nothing yet.
void RaceStateCountdown::Enter() {}
void RaceStateCountdown::Exit() {}
void RaceStateCountdown::FixedUpdate() {}
