/*
 * Places the finish twice: provisionally from StartLine, then once from the player's real car,
 * after which it disables itself.
 */
#include "race_scene/effects/strip_finish.h"

#include "engine/draw/draw.h"
#include "race_scene/race/players_car.h"
#include "race_scene/race/race_controller.h"
#include "visuals/car/car_visuals.h"

COMPONENT(StripFinish)

void StripFinish::OnFrame() {
  const Ref race = RaceController::IfThere();
  if (!race || race->Machine().StateBefore(RaceStateEnum::enter)) return;
  if (const Ref player = PlayersCar()) PlaceAfter(player->CarVisuals->BodyBounds().Size().z / 2);
  SetEnabled(false);
}

void StripFinish::PlaceAfter(float nose) {
  // A car 4.6 m long has its nose at 2.3, so a 400 m race ends at z 402.3.
  const float finish = nose + RaceController::RaceDistance();
  Owner()->SetLocalPosition(0, 0, finish);
  Draw::SetGlobalVector("_StripEnds", {StartLine, finish, 0, 0});
}
