// Sources of a car's main light, which RaceCarLightingCrossFade mixes by their weights. Each keeps a light of its own
// up to date while it has a car.
#pragma once

#include <vector>

#include "engine/base/curve.h"
#include "engine/draw/shading/light.h"

class CarVisuals;

class RaceCarLightingProcessor : public Component {
 public:
  const Ref<CarVisuals>& TargetCar() const { return mTargetCar; }
  void SetTargetCar(CarVisuals* car);  // it is switched on while it has one

  Ref<Light> ResultLight;
  float Weight = 0;
  float Intensity = 1;  // from 0 to 1

 protected:
  void OnCreate() override;
  void OnFrame() override;
  virtual void Process() = 0;  // in each frame in which it has a car and a weight
  void Shine(const Light& source, float share);

 private:
  Ref<CarVisuals> mTargetCar;

  FIELDS(Component, Weight, Intensity)
};

// The nearest of a row of lamps: it fades out behind the car, and the next one fades in.
class RaceCarStreetLightingProcessor : public RaceCarLightingProcessor {
 public:
  Curve LightFadeOutCurve, LightFadeInCurve;
  std::vector<Ref<Light>> StreetLights;  // by rising z

 private:
  void Process() override;
  std::pair<Ref<Light>, Ref<Light>> LightsAround(float z) const;

  FIELDS(RaceCarLightingProcessor, LightFadeOutCurve, LightFadeInCurve, StreetLights)
};

// One light in the sky.
class RaceCarSunLightingProcessor : public RaceCarLightingProcessor {
 public:
  Ref<Light> SunLight;

 private:
  void OnCreate() override;
  void Process() override { Shine(*SunLight, 1); }

  FIELDS(RaceCarLightingProcessor, SunLight)
};
