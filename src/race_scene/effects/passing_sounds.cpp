/*
 * Compares each child's z with a point ahead of the player's car, every frame.
 */
#include "race_scene/effects/passing_sounds.h"

#include "cars/physics/car_physics.h"
#include "race_scene/race/players_car.h"
#include "race_scene/race/race_competitor.h"

COMPONENT(PassingSounds)

void PassingSounds::OnFrame() {
  const Ref player = PlayersCar();
  if (!player) return;
  // At 60 m/s and a Lead of 0.13 this is 7.8 m ahead.
  const float reached = player->SceneObject->Position().z + player->CarPhysics->SpeedMS * Lead;
  for (SceneObject* child : Owner()->Children()) child->SetActive(child->Position().z < reached);
}
