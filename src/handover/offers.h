// What the offers ask of those who guide the player.
#pragma once

#include "core/question.h"

namespace Ask {
QUESTION(IsBeforeFirstOnlineRace, bool());  // an objective is leading him there
}
