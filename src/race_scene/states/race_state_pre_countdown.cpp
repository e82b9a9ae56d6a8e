#include "race_scene/states/race_state_pre_countdown.h"

// STAND-IN: it does nothing yet.
void RaceStatePreCountdown::Enter() {}
void RaceStatePreCountdown::FixedUpdate() {}
