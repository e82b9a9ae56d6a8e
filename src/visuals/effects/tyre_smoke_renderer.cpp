/*
 * Turns the movement of up to four wheels into puffs in one shared emitter. Each frame, OnFrame
 * picks the values of the wheel's car, has Emit gather distance and spawn puffs, then ticks the
 * emitter. Nothing is emitted before Initialise makes the emitter, and smoke starts once a car's
 * Alpha is above 0.
 */
#include "visuals/effects/tyre_smoke_renderer.h"

#include <cmath>

#include "engine/draw/camera.h"
#include "engine/object/time.h"

COMPONENT(TyreSmokeRenderer)

namespace {

constexpr int kParticles = 80;
constexpr float kHeightDeviation = 0.2f, kSizeDeviation = 0.1f;
constexpr size_t kPlayerWheels = 2;

// Both values grow with the scale: 2 gives puffs of size 2.5, 0.74 metres apart.
TyreSmokeRenderer::Smoke SmokeOfScale(float scale) {
  return {.EmittingDistance = scale * 0.37f, .Size = scale * 1.25f};
}

}  // namespace

void TyreSmokeRenderer::Initialise(const std::vector<Ref<SceneObject>>& smokeTransforms,
                                   Asset<Material> material, float playerScale, float opponentScale) {
  if (mEmitter) return;
  ParticleMaterial = std::move(material);
  // With fewer than four points the remaining wheels stay empty, and are skipped everywhere.
  for (size_t i = 0; i < std::min(mWheels.size(), smokeTransforms.size()); ++i)
    mWheels[i].Point = smokeTransforms[i];
  mEmitter.emplace(kParticles, kHeightDeviation, kSizeDeviation);
  Player = SmokeOfScale(playerScale);
  Opponent = SmokeOfScale(opponentScale);
  // Needs the points set above, since each wheel takes its starting position from its point.
  FlushParticles();
  if (const Ref camera = Get<Camera>()) camera->AfterDraw.Add(this, &TyreSmokeRenderer::DrawSmoke);
}

void TyreSmokeRenderer::FlushParticles() {
  if (mEmitter) mEmitter->FlushParticles();
  for (Wheel& wheel : mWheels)
    if (wheel.Point) wheel.StartAnew();
}

void TyreSmokeRenderer::Wheel::StartAnew() {
  Distance = 0;
  OldPosition = Point->Position();
}

void TyreSmokeRenderer::OnFrame() {
  if (!mEmitter || Time::Delta() == 0) return;  // a paused race gathers no distance
  for (size_t i = 0; i < mWheels.size(); ++i) {
    if (!mWheels[i].Point) continue;
    const Smoke& smoke = i < kPlayerWheels ? Player : Opponent;
    if (smoke.Alpha > 0 && smoke.EmittingDistance > 0)
      Emit(mWheels[i], smoke);
    else
      mWheels[i].StartAnew();
  }
  mEmitter->Tick(Time::Delta());
}

// The way counts twice, which makes the trail dense. A wheel that spins on the spot gives smoke by its drift.
void TyreSmokeRenderer::Emit(Wheel& wheel, const Smoke& smoke) {
  const Vector3 position = wheel.Point->Position();
  const float moved = glm::distance(position, wheel.OldPosition), step = smoke.EmittingDistance;
  wheel.Distance += 2 * (moved + smoke.WhiffleAmount * Time::Delta());
  if (wheel.Distance <= step) return;

  const float puffs = std::floor(wheel.Distance / step), rest = wheel.Distance - puffs * step;
  // A long jump spawns no more puffs than the emitter was made for, yet uses up its whole
  // distance.
  for (float puff = 0; puff < std::min(puffs, static_cast<float>(kParticles)); ++puff) {
    mEmitter->Position = Lerp(position, wheel.OldPosition, InverseLerp(0, moved, rest + puff * step));
    mEmitter->SpawnParticle(smoke.Lifetime, smoke.Alpha, smoke.Size, smoke.WhiffleAmount);
  }
  wheel.Distance = rest;
  wheel.OldPosition = position;
}

void TyreSmokeRenderer::DrawSmoke(Camera& camera) {
  if (IsActive() && ParticleMaterial && Camera::Drawing() == &camera) mEmitter->Draw(*ParticleMaterial);
}
