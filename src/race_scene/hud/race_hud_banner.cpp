#include "race_scene/hud/race_hud_banner.h"

COMPONENT(RaceHUDBanner)
