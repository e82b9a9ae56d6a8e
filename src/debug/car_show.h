// Cars on display: a slow camera goes from one to the next, and their engines run. "./play --show CarShow"
// shows three on the strip, and "./play --show Cars/FordGT" puts a single one on a turntable.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/pictures/cubemap.h"
#include "engine/object/component.h"

class CarVisuals;
class Light;

struct ShownCar {
  TemplatePath Car;
  int Paint = 0;  // among the car's own
  SoundName Engine;
  Vector3 Place{0};
  float Turn = 0;  // degrees
  RECORD(Car, Paint, Engine, Place, Turn)
};

// The camera glides between two places, and looks from one point to another meanwhile.
struct CameraGlide {
  Vector3 From{0, 1, -5}, To{0, 1, -5}, LookFrom{0}, LookTo{0};
  float FieldOfView = 40, Seconds = 8;
  int Car = 0;  // whose engine is heard
  RECORD(From, To, LookFrom, LookTo, FieldOfView, Seconds, Car)
};

class CarShow : public Component {
 public:
  void Dress(CarVisuals& car, int paint) const;  // lit for this show, and restored

  std::vector<ShownCar> Cars;
  std::vector<CameraGlide> Glides;
  Asset<Cubemap> Surroundings;  // that the cars mirror
  Ref<Light> KeyLight, BackLight, LightFromBelow, LightFromAbove;

 private:
  void OnStart() override;
  void OnFrame() override;
  void MoveCamera(const CameraGlide& glide, float share) const;
  void RunEngines(const CameraGlide& glide, float time);
  static void RunTree(float time);

  std::vector<Ref<SceneObject>> mCars;
  size_t mGlide = 0;
  float mTime = 0;

  FIELDS(Component, Cars, Glides, Surroundings, KeyLight, BackLight, LightFromBelow, LightFromAbove)
};

// Turns its object round and round.
class Turntable : public Component {
 public:
  float Speed = 14;  // degrees in a second

 private:
  void OnFrame() override;
  FIELDS(Component, Speed)
};
