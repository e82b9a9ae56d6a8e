// Films the race from the grid until shortly before the line. It blends the reference cameras of its object by
// the gap between the cars, so that both stay in the picture, and lets speed, shifts and nitrous be felt.
#pragma once

#include "engine/base/curve.h"
#include "engine/base/random.h"
#include "race_scene/cameras/race_camera.h"

class RaceCameraGo : public RaceCamera {
 public:
  float TimeToEnd(const CameraState&) const override { return mRun.HasEnded ? 0 : 1; }

 private:
  enum class Condition { start, head_to_head, normal };

  // What begins anew with each race. Times are seconds.
  struct Run {
    Condition Now = Condition::start;
    bool HasEnded = false;
    float RaceTime = 0;  // since the green light
    float FovRelaxTime = 0;
    float NitrousTime = 0, NitrousLength = 0;
    int Gear = 0;
    float GearPunchTime = 0;
    float JitterTime = 0, JitterRoll = 0;
    Vector3 Jitter{0};
    float DriftTime = 0;
    Vector3 DriftAccel{0}, DriftVel{0}, DriftPos{0};
  };

  void Begin() override { mRun = {}; }
  void Film(CameraState& state) override;

  void DecideCondition();
  CameraState StartCamera();
  CameraState NormalCamera();
  void RelaxFov(CameraState& state, bool isAtExtreme);
  void DrawJitter();
  void ApplyNitrous(CameraState& state);
  void ApplyShake(CameraState& state) const;
  void ApplyDrift(CameraState& state);
  void ApplyGearPunch(CameraState& state);
  Vector3 RandomVector(float low, float high);

  Curve Winning, Midcurve, Losing;  // the blends within the three bands of the gap
  Curve startBlendCurve;
  Curve nitrousCurve;     // the shape of the nitrous' push and of a shift's punch, from 0 to 1
  Curve ShakeScaleCurve;  // more shake, over hundreds of metres
  Vector3 nitrousPush{0, 0, -0.3f};
  Vector3 humanStart{0};
  float distanceBeforeEndToSwitchCameras = 25;  // head to head: seen only where this is more than the next
  float distanceBeforeEndToSwitchToEnd = 80;
  float DriftDamp = 0.97f, DriftEffect = 0.00015f, DriftSpring = 0.001f;  // for each 1/60 s
  float DriftTimer = 1, DriftTimerVar = 0.5f;

  Run mRun;
  Random mRandom;  // its own: the game's would give other numbers at another frame rate

  FIELDS(RaceCamera, Winning, Midcurve, Losing, startBlendCurve, nitrousCurve, ShakeScaleCurve, nitrousPush,
         humanStart, distanceBeforeEndToSwitchCameras, distanceBeforeEndToSwitchToEnd, DriftDamp, DriftEffect,
         DriftSpring, DriftTimer, DriftTimerVar)
};
