// A fixed pool of puffs of smoke, drawn in one batch. Nothing is allocated after it is made.
#pragma once

#include <vector>

#include "engine/draw/quad_renderer.h"

// One slot of the pool. How it turns, and how it differs from the others, is drawn once.
class GLParticle {
 public:
  GLParticle(float heightDeviation, float lifeSizeDeviation);

  void Spawn(Vector3 position, float lifetime, float size, float alpha, float whiffle);
  void Tick(float deltatime);
  // Four corners at its position, of which the shader makes a square: VertexData is its size, alpha, turn and
  // the share of its life that is over.
  void Draw(std::vector<QuadVertex>& corners) const;

  Vector3 Position{0};
  float Size = 0, Alpha = 0;
  float Age = 0, Lifetime = 0;  // seconds
  float WhiffleAmount = 0;      // how fast it drifts back
  bool Active = false;

 private:
  float mRotation, mRotationSpeed, mLifeSizeDeviation;
  Vector3 mPositionDeviation;
  float mAgeOverLifetime = 0;
};

class GLParticleEmitter {
 public:
  GLParticleEmitter(int particleLimit, float heightDeviation, float lifeSizeDeviation);

  void SpawnParticle(float lifetime, float maxAlpha, float maxSize, float whiffle);  // none while all are out
  void Tick(float deltatime);
  void Draw(const Material& material);
  void FlushParticles();
  const std::vector<GLParticle>& Particles() const { return mParticles; }

  Vector3 Position{0};  // of the next one

 private:
  std::vector<GLParticle> mParticles;
  std::vector<QuadVertex> mCorners;
};
