/*
 * Makes the player's car bottom out at random distances, with a burst of sparks and a sound.
 * Schedule picks the next distance and the place under the car. When that distance is reached,
 * OnFrame starts a timer at 1, Dip runs it down while moving the body, and Burst fires once on the
 * way. Without a player at the start there is no body node, and OnFrame does nothing.
 */
#include "race_scene/effects/car_sparks.h"

#include <cmath>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/physics/car_physics.h"
#include "engine/draw/particles.h"
#include "engine/object/time.h"
#include "race_scene/race/players_car.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

COMPONENT(CarSparks)

void CarSparks::OnStart() {
  mParticles = Get<ParticleSystem>();
  const Ref player = PlayersCar();
  if (!player) return;
  mBodyNode = player->CarVisuals->BodyNode();
  mDefaultBodyHeight = mBodyNode->LocalPosition().y;
  Schedule(player->CarPhysics->DistanceTravelled);
}

void CarSparks::Schedule(float distance) {
  Random& random = GameRandom();
  mNextEmissionPosition = distance + random.Range(MinDistBetweenSparks, MaxDistBetweenSparks);
  mCarOffset = {random.Range(MinXOffset, MaxXOffset), 0, random.Range(MinZOffset, MaxZOffset)};
}

void CarSparks::OnFrame() {
  const Ref player = PlayersCar();
  if (!player || !mBodyNode) return;
  const float distance = player->CarPhysics->DistanceTravelled;
  // Schedule never sets the mark further ahead than this, so a greater lead means that the
  // distance has dropped.
  if (mNextEmissionPosition > distance + MaxDistBetweenSparks) Schedule(distance);  // the race began anew
  if (mBottomOutTimer > 0) Dip();
  // Fires shortly before the body is lowest, at 0.5. The flag keeps it to one burst per dip, as
  // the timer stays below 0.6 for many frames.
  if (mWaitingToEmit && mBottomOutTimer <= 0.6f) {
    Schedule(distance);
    Burst();
  }
  Owner()->SetPosition(player->SceneObject->Position() + mCarOffset);
  const bool isDue = distance >= mNextEmissionPosition || (Test && Time::FrameCount() % 100 == 0);
  // A new dip has to wait until the last one is over. MoveTowards ends on exactly 0, so the
  // comparison holds.
  if (mBottomOutTimer == 0 && isDue) {
    mBottomOutTimer = 1;
    mWaitingToEmit = true;
  }
}

// The body rises a little, comes down hard when the timer is at 0.5, and ends where it began.
void CarSparks::Dip() {
  mBottomOutTimer = MoveTowards(mBottomOutTimer, 0, Time::Delta() * BottomOutSpeed);
  Vector3 place = mBodyNode->LocalPosition();
  // In units of BottomOutMag the body is at about -0.04 when the timer is 1, 0.7 at 0.85, -1.3 at
  // 0.5 and -0.03 at 0. The 0.3 roughly cancels cos(-1.3), about 0.27, so that it comes to rest
  // near its default height.
  place.y = mDefaultBodyHeight + (std::cos(mBottomOutTimer * kPi * 2.83f - 1.3f) - 0.3f) * BottomOutMag;
  mBodyNode->SetLocalPosition(place);
}

void CarSparks::Burst() {
  mWaitingToEmit = false;
  mParticles->Emit(GameRandom().Range(MinSparks, MaxSparks + 1));
  const Ref screens = VexaScreenManager::IfThere();
  // The sparks fly in either case, but they are heard only when the screen manager exists and
  // shows Dummy.
  if (screens && screens->CurrentScreen() == ScreenID::Dummy)
    AudioManager::PlaySound(AudioEvent::CarEffects_Sparks, Owner());
}
