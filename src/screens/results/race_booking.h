// What a race does to the player and to everybody who keeps count, in three steps. Each is taken once for a race,
// however often it is asked for.
#pragma once

struct RaceSummary;

namespace RaceBooking {

// At the line, all that he has won is his: the event and its story, times and achievements, cash, gold and experience,
// a boss's car. The top bar doesn't show it yet.
void Book(RaceSummary& race);
void Announce(RaceSummary& race);  // on the reward screen, objectives and advisors have their say
void Reveal(RaceSummary& race);    // now the top bar counts

}  // namespace RaceBooking
