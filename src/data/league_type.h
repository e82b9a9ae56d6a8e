// The leagues of online races.
#pragma once

#include "engine/base/reflect.h"

ENUM(LeagueType, BRONZE, SILVER, GOLD, NONE)
