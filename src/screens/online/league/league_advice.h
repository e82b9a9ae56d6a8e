// What Verazaz says on the league screen, each thing once or twice in a player's life. The routines end when the
// screen is free again.
#pragma once

#include "data/league_type.h"
#include "engine/object/component.h"

namespace LeagueAdvice {

Routine WaitForPopUps();

Routine OnWin(int wins);  // for a new best streak
Routine OnLoss(int wins);
Routine OnPromotionFrom(LeagueType league);
Routine OnPlayingAgainAfter(LeagueType league);

}  // namespace LeagueAdvice
