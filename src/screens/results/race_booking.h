// What a race does to the player and to everybody who keeps count, in the two steps of its reward screen. Each step
// is taken once for a race, however often it is asked for. The first comes by itself when the game is left between the
// finish and that screen.
#pragma once

struct RaceSummary;

namespace RaceBooking {

// Races won, best times, the event; then cash, gold and experience. The top bar doesn't show them yet.
void Book(RaceSummary& race);
void Reveal(RaceSummary& race);  // now it does

}  // namespace RaceBooking
