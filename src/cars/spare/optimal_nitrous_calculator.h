// Finds the speed at which firing the nitrous gives the best quarter mile, by trying.
// Would be used by an opponent who fires his nitrous at the best moment, and tools that measure one.
#pragma once

class CarPhysics;

class OptimalNitrousCalculator {
 public:
  explicit OptimalNitrousCalculator(CarPhysics& car) : mCar(car) {}  // one whose physics has been set up

  void CalculateOptimalNitrousUsage();

  float OptimalNitrousUsageMPH = 50;

 private:
  CarPhysics& mCar;
};
