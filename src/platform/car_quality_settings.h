// How finely cars are drawn in the garage, at the dealer's and in a race. The device's profile sets it.
#pragma once

#include "engine/base/reflect.h"

// The numbers are the levels of detail of the cars' shaders.
ENUM(CarShaderLod, RaceLow = 400, RaceMed, RaceHigh, RaceSuper, FrontendLow = 600, FrontendMed, FrontendHigh,
     FrontendSuper, MinParaboloidLod = 403, MaxParaboloidLod = 403, Max = 2147483647)

// Ceilings for the detail of all shaders.
ENUM(EnvShaderLOD, Editor = 1000, Super = 700, High = 600, Med = 500, Low = 400)

class CarQualitySettings {
 public:
  static CarShaderLod GarageLod() { return sGarage; }
  static CarShaderLod ShowroomLod() { return sShowroom; }
  static CarShaderLod RaceLod() { return sRace; }

  static void LowQuality() { SetAll(CarShaderLod::FrontendLow, CarShaderLod::RaceLow); }
  static void MedQuality() { SetAll(CarShaderLod::FrontendMed, CarShaderLod::RaceMed); }
  static void HighQuality() { SetAll(CarShaderLod::FrontendHigh, CarShaderLod::RaceHigh); }
  static void SuperQuality() { SetAll(CarShaderLod::FrontendSuper, CarShaderLod::RaceSuper); }
  // A level that isn't one of its place leaves that place as it was.
  static void SetQuality(CarShaderLod garage, CarShaderLod showroom, CarShaderLod race);

  static bool RenderSnapshotsWithDownsampledAA();

 private:
  static void SetAll(CarShaderLod frontend, CarShaderLod race) { SetQuality(frontend, frontend, race); }

  static inline CarShaderLod sGarage = CarShaderLod::FrontendSuper, sShowroom = CarShaderLod::FrontendSuper,
                             sRace = CarShaderLod::RaceSuper;
};
