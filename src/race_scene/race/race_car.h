// Turns a car's model into a car that races: it owns the physics, moves the model where that says, and turns
// its wheels and rocks its body to match.
#pragma once

#include <memory>

#include "cars/physics/car_physics.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"

class CarInfo;
class CarVisuals;
class RaceCarAudio;
struct CarUpgradeSetup;

// How a car wanders in its lane.
class CarSnakeBehaviour : public Component {
 public:
  Curve XMovementCurve;  // over the share of a quarter mile that it has covered
  float Scalar = 5;      // metres for a value of 1

  FIELDS(Component, XMovementCurve, Scalar)
};

class RaceCar : public Component {
 public:
  void Initialise(const CarInfo& info, CarVisuals* visuals, bool isLocalPlayer, const CarUpgradeSetup& setup);
  void ResetPhysics(Vector3 position);     // at rest there
  void Drive(const DriverInputs& inputs);  // one step
  void Glide(float speed);                 // one step at so many metres a second, without forces

  std::shared_ptr<CarPhysics> physics;
  Ref<RaceCarAudio> CarAudio;
  Ref<CarVisuals> carVisuals;

 private:
  void OnFrame() override;
  void OnDestroy() override;

  void SetUpPhysics(const CarInfo& info, bool isLocalPlayer, const CarUpgradeSetup& setup);
  void LoadWobble();
  void FollowPhysics();
  void UpdateWheelRotations();
  void UpdateBodyRoll();
  void RockOnGrid(SceneObject& body);
  void LeanWithRevs(float revs);
  void Settle();

  // The body on the grid. Speeds in radians a second, sizes in degrees; x pitches it and z rolls it.
  float BodyVibrationSpeedXIdle = 25, BodyVibrationMagXIdle = 0.025f;
  float BodyVibrationSpeedZIdle = 40, BodyVibrationMagZIdle = 0.05f;
  float BodyVibrationSpeedXRevving = 35, BodyVibrationMagXRevving = 0.05f;
  float BodyVibrationSpeedZRevving = 50, BodyVibrationMagZRevving = 0.1f;
  float BodyRollMag = -3, BodyRollHeight = 0.05f;  // under full revs: degrees and metres
  float BodyRollDamping = 3;
  float BodyRollOffTime = 2, BodyRollOffRotSpeed = 8, BodyRollOffHeightSpeed = 6;
  float TestBodyVibrationRevs = 0;  // other than 0, it stands for revs and throttle

  Curve mWobble;
  float mWobbleMetres = 0, mLane = 0;
  float mBodyRollOffTimer = -1;  // -1 while revving; 0 to 1 while the body settles
  float mCurrentBodyRoll = 0, mCurrentBodyHeight = 0;
  float mBodyRollOffRotStart = 0, mBodyRollOffHeightStart = 0;
  float mBodyVibrationTimer = 0;

  FIELDS(Component, BodyVibrationSpeedXIdle, BodyVibrationMagXIdle, BodyVibrationSpeedZIdle,
         BodyVibrationMagZIdle, BodyVibrationSpeedXRevving, BodyVibrationMagXRevving,
         BodyVibrationSpeedZRevving, BodyVibrationMagZRevving, BodyRollMag, BodyRollHeight, BodyRollDamping,
         BodyRollOffTime, BodyRollOffRotSpeed, BodyRollOffHeightSpeed, TestBodyVibrationRevs)
};
