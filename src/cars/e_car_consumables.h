// The race team that the player can hire: each of its members, or all of them.
#pragma once

#include "engine/base/reflect.h"

ENUM(eCarConsumables, EngineTune, Nitrous, Tyre, PRAgent, WholeTeam)
