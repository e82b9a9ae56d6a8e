// The screen that shows in which league the player races online.
#pragma once

#include "engine/base/reflect.h"

class LeagueScreen {
 public:
  CLASS_ENUM(LeagueType, BRONZE, SILVER, GOLD, NONE)
};
