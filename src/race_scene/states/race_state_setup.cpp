#include "race_scene/states/race_state_setup.h"

// STAND-IN: it does nothing yet.
void RaceStateSetup::Enter() {}
void RaceStateSetup::FixedUpdate() {}
void RaceStateSetup::CleanDown() {}
