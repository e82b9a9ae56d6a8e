// Grades a car from 1 to 999 by its quarter-mile time in an off-line run: at once, or some steps in each
// frame.
#pragma once

#include <optional>

#include "cars/trials/base_run_car_physics_in_tight_loop.h"
#include "cars/trials/car_performance_index_data.h"

class CarPerformanceIndexCalculator {
 public:
  static constexpr int MinPerfIndex = 1;
  static constexpr int MaxPerfIndex = 999;
  CLASS_ENUM(eState, NOT_STARTED, CALCULATING, FINISHED, CANCELLED)

  // Keeping the car's tier whatever its index, or not.
  CarPerformanceIndexCalculator(const CarPerformanceIndexData& data, bool ignoreTierChange)
      : mData(data), mIgnoreTierChange(ignoreTierChange) {}

  // numFramesToCalculate: steps in each ContinueCalculation.
  void SetupCalculation(CarPhysics& car, int numFramesToCalculate, float launchRPMVariation);
  void DoInstantCalculation();
  eState ContinueCalculation();
  void Stop() { mState = eState::CANCELLED; }
  // After the run. A car that didn't get there has the lowest index, and no time (-1).
  void CalculatePerformanceIndex();

  int PerformanceIndex = 0;
  float QuarterMileTime = 0;
  eCarTier CarTierEnum = eCarTier::TIER_1;

  // The index of a quarter-mile time; true when it had to be brought into its limits.
  static bool CalculatePerformanceIndex(const CarPerformanceIndexData& data, float quarterMileTime,
                                        int& perfIndex);
  static eCarTier GetCarTierFromPPIndex(const CarPerformanceIndexData& data, int ppIndex, int& lower,
                                        int& higher);
  static void GetPPRangeForCarTier(const CarPerformanceIndexData& data, eCarTier tier, int& lower,
                                   int& higher);
  // How far up its tier an index lies, from 0 to 1.
  static float GetPPIndexRatioWithinTier(const CarPerformanceIndexData& data, int ppIndex);
  // The same, where a car that has grown out of its tier counts as at the top of the one below.
  static float GetPPIndexRatioWithinTierIgnoreTierBoundaries(const CarPerformanceIndexData& data, int ppIndex,
                                                             eCarTier baseCarTier);
  static float GetQMTimeForPPIndex(const CarPerformanceIndexData& data, int ppIndex);

 private:
  CarPerformanceIndexData mData;
  bool mIgnoreTierChange;
  eState mState = eState::NOT_STARTED;
  int mNumFramesToCalculate = 0;
  CarPhysics* mCar = nullptr;
  std::optional<BaseRunCarPhysicsInTightLoop> mRun;
};
