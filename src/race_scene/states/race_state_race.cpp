#include "race_scene/states/race_state_race.h"

// STAND-IN: it does nothing yet.
void RaceStateRace::Enter() {}
void RaceStateRace::Exit() {}
void RaceStateRace::FixedUpdate() {}
