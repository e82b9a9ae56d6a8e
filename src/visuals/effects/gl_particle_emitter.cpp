/*
 * Keeps smoke in a fixed set of particles that are used again and again. SpawnParticle wakes the
 * first idle one at the emitter's Position, Tick ages those that are active until they switch
 * themselves off, and Draw gathers their corners into one shared list for a single call.
 */
#include "visuals/effects/gl_particle_emitter.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/draw/draw.h"

// A deviation of 0.3 gives factors from 0.7 to 1, and one above 1 is held at a lower end of 0.
GLParticle::GLParticle(float heightDeviation, float lifeSizeDeviation)
    : mRotation(GameRandom().Value()),
      mRotationSpeed(GameRandom().Range(-1.0f, 1.0f)),
      mLifeSizeDeviation(GameRandom().Range(std::max(0.0f, 1 - lifeSizeDeviation), 1.0f)),
      mPositionDeviation(0, GameRandom().Range(0.0f, heightDeviation), 0) {}

// One factor scales both size and lifetime, so smaller puffs also die sooner.
void GLParticle::Spawn(Vector3 position, float lifetime, float size, float alpha, float whiffle) {
  Position = position + mPositionDeviation;
  Age = mAgeOverLifetime = 0;
  Alpha = alpha;
  Size = size * mLifeSizeDeviation;
  Lifetime = lifetime * mLifeSizeDeviation;
  WhiffleAmount = whiffle;
  Active = true;
}

void GLParticle::Tick(float deltatime) {
  Age += deltatime;
  if (Age > Lifetime) {
    Active = false;
    return;
  }
  mAgeOverLifetime = InverseLerp(0, Lifetime, Age);
  // The rise gains speed with age: 1 unit a second at half its life, nearly 2 at the end.
  Position.y += deltatime * mAgeOverLifetime * 2;
  Position.z -= WhiffleAmount * deltatime;
  mRotation += deltatime * mRotationSpeed;
}

void GLParticle::Draw(std::vector<QuadVertex>& corners) const {
  for (const Vector2 uv : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)})
    corners.push_back({.Position = Position, .Uv = uv, .Data = {Size, Alpha, mRotation, mAgeOverLifetime}});
}

GLParticleEmitter::GLParticleEmitter(int particleLimit, float heightDeviation, float lifeSizeDeviation) {
  for (int i = 0; i < particleLimit; ++i) mParticles.emplace_back(heightDeviation, lifeSizeDeviation);
  // Four corners for each particle is the most that Draw can add, so the list never has to grow.
  mCorners.reserve(mParticles.size() * 4);
}

void GLParticleEmitter::SpawnParticle(float lifetime, float maxAlpha, float maxSize, float whiffle) {
  const auto free = std::ranges::find(mParticles, false, &GLParticle::Active);
  if (free != mParticles.end()) free->Spawn(Position, lifetime, maxSize, maxAlpha, whiffle);
}

void GLParticleEmitter::Tick(float deltatime) {
  for (GLParticle& particle : mParticles)
    if (particle.Active) particle.Tick(deltatime);
}

void GLParticleEmitter::Draw(const Material& material) {
  mCorners.clear();
  for (const GLParticle& particle : mParticles)
    if (particle.Active) particle.Draw(mCorners);
  if (!mCorners.empty()) Draw::Now(mCorners, material);
}

void GLParticleEmitter::FlushParticles() {
  for (GLParticle& particle : mParticles) particle.Active = false;
}
