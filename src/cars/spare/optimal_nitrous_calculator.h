// Finds the speed at which firing the nitrous gives the best quarter mile, by trying.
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
