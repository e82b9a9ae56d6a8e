// What a race does to the player and to everybody who keeps count, in the three steps of its reward screen. Each
// step is taken once for a race, however often it is asked for.
#pragma once

struct RaceSummary;

namespace RaceBooking {

void Complete(RaceSummary& race);  // races won, best times, the event
void Pay(RaceSummary& race);       // cash, gold and experience; the top bar doesn't show them yet
void Reveal(RaceSummary& race);    // now it does

}  // namespace RaceBooking
