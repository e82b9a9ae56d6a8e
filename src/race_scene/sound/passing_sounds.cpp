/*
 * Switches on the children that the player's car has passed or will reach within Lead seconds at
 * its present speed: at 50 m/s and a Lead of 0.5, those up to 25 m ahead.
 */
#include "race_scene/sound/passing_sounds.h"

#include "cars/physics/car_physics.h"
#include "race_scene/race_competitor.h"
#include "race_scene/strip/players_car.h"

COMPONENT(PassingSounds)

void PassingSounds::OnFrame() {
  const Ref player = PlayersCar();
  if (!player) return;
  const float reached = player->SceneObject->Position().z + player->CarPhysics->SpeedMS * Lead;
  for (SceneObject* child : Owner()->Children()) child->SetActive(child->Position().z < reached);
}
