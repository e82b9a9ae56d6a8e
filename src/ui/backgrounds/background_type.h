// What a screen wants to have behind it.
#pragma once

#include "engine/base/reflect.h"

ENUM(BackgroundType, None, Garage, Showroom, Gradient, Smoke, ColourGradient, Monitors__UNUSED__, Black,
     Tiled, TiledTwoColumn)
