/*
 * Ties a competitor to the parts of its car and gives the driving that needs no driver: no input
 * before the countdown, the last throttle after the race. SetUpObjectReferences has to run first,
 * since both driving steps go through the references it fills in.
 */
#include "race_scene/race/race_competitor.h"

#include "cars/physics/car_physics.h"
#include "cars/trials/network_replay.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_car_visuals.h"
#include "visuals/car/car_visuals.h"

RaceCompetitor::RaceCompetitor(eRaceCompetitorType type) : CompetitorType(type) {}
RaceCompetitor::~RaceCompetitor() = default;

void RaceCompetitor::SetUpObjectReferences(::SceneObject& car) {
  SceneObject = &car;
  RaceCar = car.Get<::RaceCar>();
  CarVisuals = RaceCar->carVisuals;
  RaceCarAudio = RaceCar->CarAudio;
  // Sharing ownership keeps the plain CarPhysics pointer valid even if the car goes before its
  // competitor.
  mKeptPhysics = RaceCar->physics;
  CarPhysics = mKeptPhysics.get();
}

void RaceCompetitor::UpdatePreCountDownFixedUpdate() {
  RaceCar->Drive({});
}

// The foot stays down; what was pressed in the last step isn't pressed again.
void RaceCompetitor::UpdatePostRaceFixedUpdate() {
  RaceCar->Drive({.Throttle = CarPhysics->DriverInputs.Throttle});
}

void RaceCompetitor::Destroy() {
  ::Destroy(RaceCar);
  if (CarVisuals) ::Destroy(CarVisuals->RaceVisuals);
}
