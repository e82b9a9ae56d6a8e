/*
 * Puts its object the race's distance beyond StartLine, once, at the start, and gives the shaders
 * both ends as _StripEnds.
 */
#include "race_scene/strip/strip_finish.h"

#include "engine/draw/draw.h"
#include "race_scene/race_controller.h"

COMPONENT(StripFinish)

void StripFinish::OnStart() {
  const float finish = StartLine + RaceController::RaceDistance();
  Owner()->SetLocalPosition(0, 0, finish);
  Draw::SetGlobalVector("_StripEnds", {StartLine, finish, 0, 0});
}
