#pragma once

#include "race_scene/race/competitor_manager.h"

// The player as a competitor, while his car stands on the strip; null before and after that.
inline Ref<RaceCompetitor> PlayersCar() {
  const Ref player = CompetitorManager::Instance()->LocalCompetitor();
  return player && player->SceneObject && player->CarPhysics ? player : nullptr;
}
