/*
 * Moves the emitter with the player's car and turns speed into a number of particles per frame.
 * During the intro and for a while after, the emitter stays put, though it goes on emitting by
 * speed.
 */
#include "race_scene/effects/camera_relative_particles.h"

#include "cars/physics/car_physics.h"
#include "engine/draw/particles.h"
#include "engine/object/time.h"
#include "race_scene/race/players_car.h"
#include "race_scene/race/race_controller.h"

COMPONENT(CameraRelativeParticles)

void CameraRelativeParticles::OnStart() {
  mParticles = Get<ParticleSystem>();
}

void CameraRelativeParticles::OnFrame() {
  const Ref race = RaceController::IfThere();
  const bool isIntro = race && race->Machine().StateBefore(RaceStateEnum::precountdown);
  // Held at 3 before the precountdown, then run down to exactly 0, which the test below relies on.
  mDontPositionTimer = isIntro ? 3 : MoveTowards(mDontPositionTimer, 0, Time::Delta());

  const Ref player = PlayersCar();
  if (player && mDontPositionTimer == 0) Owner()->SetPosition(player->SceneObject->Position() + CameraOffset);

  const float speed = TestCarSpeed != 0 ? TestCarSpeed : player ? player->CarPhysics->SpeedMPH() : 0;
  // At 40 mph the default range gives 0.5, thus 10 particles a second. A frame of 0.05 s owes half
  // a particle, so one comes every second frame; the fraction is carried over.
  mEmissionTimer += InverseLerp(MinCarSpeed, MaxCarSpeed, speed) * MaxParticlesPerSec * Time::Delta();
  const int due = TruncateToInt(mEmissionTimer);
  mEmissionTimer -= static_cast<float>(due);
  if (due > 0) mParticles->Emit(due);
}
