// Smoke, sparks, confetti: quads that face the camera, are born at their object, fly and fade.
#pragma once

#include "engine/base/curve.h"
#include "engine/draw/quad_renderer.h"

ENUM(ParticleShape, Point, Sphere, Box, Cone)  // where they are born, and which way they fly

class ParticleSystem final : public QuadRenderer {
 public:
  void Play();
  void Pause();
  void Stop(bool clear = false);  // no new ones; those in the air fly on
  void Clear();
  void Emit(int count);
  bool IsPlaying() const { return mPlaying; }  // it makes new ones, or is about to
  Bounds LocalBounds() const override;
  bool IsAlive() const { return mPlaying || !mParticles.empty(); }
  int Count() const { return static_cast<int>(mParticles.size()); }
  void Advance(float seconds);  // by hand

  bool PlayFromStart = true, Loop = true;
  float Duration = 5;           // of one round, in seconds
  float Rate = 10;              // new ones in a second
  std::vector<Vector2> Bursts;  // time in the round, count
  int Limit = 1000;
  Vector2 Lifetime{5, 5}, StartSpeed{5, 5}, StartSize{1, 1};  // drawn between the two
  Vector2 StartTurn{0, 0}, TurnSpeed{0, 0};                   // degrees, and degrees in a second
  Colour StartColour = Colours::White;
  Curve SizeOverLife, AlphaOverLife;  // factors, from time 0 to 1; 1 throughout when empty
  Colour EndColour = Colours::White;  // factor at the end of its life
  Vector3 Force{0};                   // in the world, units per second per second
  float Drag = 0;                     // share of the speed lost in a second
  ParticleShape Shape = ParticleShape::Cone;
  Vector3 ShapeSize{1, 1, 1};
  float ConeAngle = 25;
  bool InWorld = true;   // those in the air stay behind when the object moves
  float Stretch = 0;     // length along its flight, in seconds of it
  Vector2 Frames{1, 1};  // columns and rows of the picture, played over its life

  FIELDS(QuadRenderer, PlayFromStart, Loop, Duration, Rate, Bursts, Limit, Lifetime, StartSpeed, StartSize,
         StartTurn, TurnSpeed, StartColour, SizeOverLife, AlphaOverLife, EndColour, Force, Drag, Shape,
         ShapeSize, ConeAngle, InWorld, Stretch, Frames)
  METHODS(QuadRenderer, Play, Pause, Clear, Emit)

 private:
  struct Particle {
    Vector3 Position, Velocity;
    float Age, Life, Size, Turn, TurnSpeed;
    Colour Tint;
  };
  void OnEnable() override;
  void OnDisable() override;
  void Submit(DrawList& list) override;
  void Spawn(float age);

  std::vector<Particle> mParticles;
  float mTime = 0, mOwed = 0;
  bool mPlaying = false, mPaused = false;
};
