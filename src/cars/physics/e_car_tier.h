// The five classes of cars.
#pragma once

#include "engine/base/reflect.h"

ENUM(eCarTier, TIER_1, TIER_2, TIER_3, TIER_4, TIER_5, MAX_CAR_TIERS)
