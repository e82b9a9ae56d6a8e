// Smoke, sparks, confetti: quads that face the camera, are born at their object, fly and fade.
#pragma once

#include "engine/base/curve.h"
#include "engine/base/random.h"
#include "engine/draw/quad_renderer.h"

// Where they are born and which way they fly: a point, or a circle in its middle, and a cone around +z; out
// of a sphere in all directions; or from anywhere in a box, along +z.
ENUM(ParticleShape, Cone, Sphere, Box)

class ParticleSystem final : public QuadRenderer {
 public:
  // These five concern the systems on the objects below, too.
  void Play();
  void Pause();
  void Stop();   // no new ones; those in the air fly on
  void Clear();  // those in the air vanish
  void SetPlaybackSpeed(float speed);

  float PlaybackSpeed() const { return mSpeed; }
  void SetTimeInRound(float seconds);  // those in the air stay as they are
  void Emit(int count);
  // From Play until it is stopped or paused; without Loop, until its last one is gone.
  bool IsPlaying() const { return mPlaying && !mPaused; }
  int Count() const { return static_cast<int>(mParticles.size()); }
  void Advance(float seconds);  // frames do this
  void DrawNow();               // once more, on top of what a camera has just drawn

  bool PlayFromStart = true;  // whenever its object is activated
  bool Loop = true;
  float Duration = 5;                                         // of one round, in seconds
  float Rate = 10;                                            // new ones in a second
  std::vector<Vector2> Bursts;                                // time in the round, and how many then
  int Limit = 1000;                                           // in the air at once
  Vector2 Lifetime{5, 5}, StartSpeed{5, 5}, StartSize{1, 1};  // each drawn between these two
  Vector2 StartTurn{0, 0}, TurnSpeed{0, 0};                   // degrees, and degrees in a second
  Colour StartColour = Colours::White,
         EndColour = Colours::White;  // EndColour is a factor at the end of its life
  Curve SizeOverLife, AlphaOverLife;  // factors from time 0 to 1; 1 when empty
  Vector3 Force{0};                   // in the world, units per second per second
  float Drag = 0;                     // share of the speed that is lost in a second
  ParticleShape Shape = ParticleShape::Cone;
  Vector3 ShapeSize{0};  // of the box; x is the radius otherwise
  float ConeAngle = 25;  // from its middle to its edge, in degrees
  bool InWorld = true;   // those in the air stay when the object moves on
  float Stretch = 0;     // longer along the flight by so many seconds of it
  Vector2 Frames{1, 1};  // columns and rows of pictures, seen one by one

 private:
  struct Particle {
    Vector3 Position, Velocity;
    float Age, Life, Size, Turn, TurnSpeed;
    Colour Tint;
  };
  void OnEnable() override;
  void OnDisable() override;
  Bounds LocalBounds() const override;
  void Submit(DrawList& list) override;
  std::vector<ParticleSystem*> WithThoseBelow();
  void PlayAlone();
  void StopAlone() { mPlaying = mPaused = false; }
  void ClearAlone();
  void Spawn();
  void Move(float seconds);
  bool MakeCorners();  // false when there is nothing to draw
  void AddCorners(const Particle& particle, Vector3 right, Vector3 up);

  std::vector<Particle> mParticles;
  std::vector<QuadVertex> mCorners;  // towards the present camera
  Random mRandom;
  float mTime = 0, mOwed = 0;  // in the round; of the next one
  float mSpeed = 1;
  bool mPlaying = false, mPaused = false;

  FIELDS(QuadRenderer, PlayFromStart, Loop, Duration, Rate, Bursts, Limit, Lifetime, StartSpeed, StartSize,
         StartTurn, TurnSpeed, StartColour, EndColour, SizeOverLife, AlphaOverLife, Force, Drag, Shape,
         ShapeSize, ConeAngle, InWorld, Stretch, Frames)
  METHODS(QuadRenderer, Play, Pause, Stop, Clear, Emit)
};
