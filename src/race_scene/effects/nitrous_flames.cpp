/*
 * Keeps its object at a car's tail and switches the flames and the glow at the screen's edges with
 * that car's nitrous. Each late frame moves the object first, then lets Burn act on a change, and
 * then puts the jets at the pipes; moving the object after that would carry jets below it away
 * from them.
 */
#include "race_scene/effects/nitrous_flames.h"

#include "cars/physics/car_physics.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "visuals/car/car_visuals.h"

COMPONENT(NitrousFlames)

void NitrousFlames::OnLateFrame() {
  const Ref competitors = CompetitorManager::Instance();
  const Ref car = IsOfOpponent ? competitors->OtherCompetitor() : competitors->LocalCompetitor();
  const Ref race = RaceController::IfThere();
  if (!race || !car || !car->SceneObject || !car->CarPhysics) return;
  Owner()->SetPosition(car->SceneObject->Position() -
                       Vector3(0, 0, car->CarVisuals->BodyBounds().Size().z / 2));
  // Nitrous still flowing when the race state ends no longer counts as burning.
  Burn(car->CarPhysics->IsUsingNitrous && race->Machine().StateIs(RaceStateEnum::race));
  if (mIsBurning) PlaceJets(*car->CarVisuals->BodyNode());
  TintScreen();
}

// Who has his pipes elsewhere than at the tail burns where the template says.
void NitrousFlames::PlaceJets(const SceneObject& body) {
  for (SceneObject* jet : Jets->Children())
    if (const Ref pipe = body.Child("Exhaust" + jet->Name())) jet->SetPosition(pipe->Position());
}

void NitrousFlames::Burn(bool burns) {
  // Goes on only when the state changes, so Play and Stop are called once for each burn.
  if (std::exchange(mIsBurning, burns) == burns) return;
  const Ref particles = Get<ParticleSystem>();
  if (!burns) return particles->Stop();
  particles->Play();
  // The handler stays on the camera after a burn ends. Without this Remove, a second burn would
  // add it again and draw the flames twice.
  Camera::Main()->AfterDraw.Remove(this, &NitrousFlames::DrawOverSmoke);
  Camera::Main()->AfterDraw.Add(this, &NitrousFlames::DrawOverSmoke);
}

// The tyres' smoke is drawn after everything else, and would swallow the flames.
void NitrousFlames::DrawOverSmoke(Camera& camera) {
  if (Camera::Drawing() != &camera) return;
  for (ParticleSystem* flame : Jets->GetAllBelow<ParticleSystem>()) flame->DrawNow();
}

void NitrousFlames::TintScreen() {
  constexpr float kRiseTime = 0.12f, kFallTime = 0.5f;
  // A frame of 0.03 s adds 0.25 while burning, so the glow is full after four such frames, but
  // takes away only 0.06 afterwards.
  mEdgeShare =
      MoveTowards(mEdgeShare, mIsBurning ? 1 : 0, Time::Delta() / (mIsBurning ? kRiseTime : kFallTime));
  for (Sprite* edge : ScreenEdges) {
    edge->SetShown(mEdgeShare > 0);
    edge->Tint.A = mEdgeShare * EdgeOpacity;
  }
}
