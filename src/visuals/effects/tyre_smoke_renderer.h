// On the race's camera: lays puffs of smoke along the way that the driven wheels take, and draws them when the
// camera has drawn the rest.
#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/object/component.h"
#include "visuals/effects/gl_particle_emitter.h"

class TyreSmokeRenderer : public Component {
 public:
  // What one car's wheels give off.
  struct Smoke {
    float EmittingDistance = 0;  // metres from puff to puff
    float WhiffleAmount = 0;     // how fast it drifts back
    float Lifetime = 0.75f, Size = 0, Alpha = 0;
  };

  // The player's two wheels, then the opponent's, which may be missing. Only the first call counts.
  void Initialise(const std::vector<Ref<SceneObject>>& smokeTransforms, Asset<Material> material,
                  float playerScale, float opponentScale);
  void FlushParticles();
  const GLParticleEmitter& Emitter() const { return mEmitter.value(); }

  Smoke Player, Opponent;
  Asset<Material> ParticleMaterial;

 private:
  struct Wheel {
    void StartAnew();

    Ref<SceneObject> Point;
    Vector3 OldPosition{0};  // where it last gave smoke
    float Distance = 0;      // gathered towards the next puff
  };

  void OnFrame() override;
  void Emit(Wheel& wheel, const Smoke& smoke);
  void DrawSmoke(Camera& camera);

  std::optional<GLParticleEmitter> mEmitter;
  std::array<Wheel, 4> mWheels;

  FIELDS(Component)
};
