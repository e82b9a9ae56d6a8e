// What Verazaz says during a streak. The routines say each thing once or twice in a player's life, and end when
// the screen is free again.
#pragma once

#include "core/metrics_log.h"
#include "data/league_type.h"
#include "engine/object/component.h"

namespace LeagueAdvice {

void LogWhileLearning(Events event);  // until he has brought a streak to its end
void AskWhetherToBank(const Callback<>& onBank);

Routine OnWin(int wins);  // for a new best streak
Routine OnLoss(int wins);
Routine OnPromotionFrom(LeagueType league);
Routine OnPlayingAgainAfter(LeagueType league);

}  // namespace LeagueAdvice
