/*
 * Checks how a quarter mile time becomes a performance index, and how an index leads back to a
 * tier and a time. One small table of times and tier limits serves all the tests, so the expected
 * numbers can be worked out by hand. The later tests let a calculator drive a real car: it is set
 * up, run at once or in slices until it is done, and only then asked for the index.
 */
#include "cars/trials/car_performance_index_calculator.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "test_cars.h"

using Calculator = CarPerformanceIndexCalculator;

// Each time is the one that earns the index in its name, so times fall as the index rises. The
// tiers follow each other without a gap and include both their limits.
static CarPerformanceIndexData TestIndex() {
  CarPerformanceIndexData data;
  data.PP100Time = 17, data.PP200Time = 15, data.PP300Time = 13.5f, data.PP400Time = 12, data.PP500Time = 11;
  data.PP600Time = 10, data.PP625Time = 9, data.PP700Time = 8, data.PP800Time = 6;
  data.Tier1LowerLimit = 0, data.Tier1HigherLimit = 199, data.Tier2LowerLimit = 200,
  data.Tier2HigherLimit = 299;
  data.Tier3LowerLimit = 300, data.Tier3HigherLimit = 399, data.Tier4LowerLimit = 400,
  data.Tier4HigherLimit = 499;
  data.Tier5LowerLimit = 500, data.Tier5HigherLimit = 999;
  return data;
}

TEST(PerformanceIndex, FollowsTheQuarterMileTime) {
  // Between two entries the index runs in a straight line: 16 lies halfway from 17 to 15 and gives
  // 150. Beyond the table it is held at 1 or 999, and the function returns true.
  const struct {
    float Time;
    int Index;
    bool Limited;
  } cases[] = {{17, 100, false}, {16, 150, false}, {15, 200, false}, {8, 700, false}, {7, 750, false},
               {6, 800, false},  {20, 1, true},    {60, 1, true},    {1, 999, true}};
  for (const auto& run : cases) {
    int index;
    EXPECT_EQ(Calculator::CalculatePerformanceIndex(TestIndex(), run.Time, index), run.Limited) << run.Time;
    EXPECT_EQ(index, run.Index) << run.Time;
  }
  int index;
  // A time of 0 is refused with an exception and not graded as very fast.
  EXPECT_THROW(Calculator::CalculatePerformanceIndex(TestIndex(), 0, index), std::invalid_argument);
}

TEST(PerformanceIndex, TellsTheTierAndTheTimeToExpect) {
  const CarPerformanceIndexData data = TestIndex();
  int lower, higher;
  EXPECT_EQ(Calculator::GetCarTierFromPPIndex(data, 299, lower, higher), eCarTier::TIER_2);
  EXPECT_EQ(lower, 200);
  // An index outside every tier gives tier 1 and a range of 100 to 200, which is not the 0 to 199
  // of the table.
  EXPECT_EQ(Calculator::GetCarTierFromPPIndex(data, 5000, lower, higher), eCarTier::TIER_1);
  EXPECT_EQ(std::make_pair(lower, higher), std::make_pair(100, 200));
  Calculator::GetPPRangeForCarTier(data, eCarTier::MAX_CAR_TIERS, lower, higher);
  // A tier that doesn't exist gives -1 for both limits.
  EXPECT_EQ(std::make_pair(lower, higher), std::make_pair(-1, -1));

  EXPECT_FLOAT_EQ(Calculator::GetPPIndexRatioWithinTier(data, 299), 1);
  // 320 lies above tier 2, and the ratio is held at 1.
  EXPECT_FLOAT_EQ(Calculator::GetPPIndexRatioWithinTierIgnoreTierBoundaries(data, 320, eCarTier::TIER_2), 1);
  // 20 points into a tier that is 99 wide: 20 / 99 is 0.202.
  EXPECT_NEAR(Calculator::GetPPIndexRatioWithinTierIgnoreTierBoundaries(data, 320, eCarTier::TIER_3), 0.2f,
              0.01f);

  EXPECT_FLOAT_EQ(Calculator::GetQMTimeForPPIndex(data, 500), 11);
  // From 500 to 600 the time falls by one second, so a point is worth 0.01.
  EXPECT_NEAR(Calculator::GetQMTimeForPPIndex(data, 501), 11, 0.01f);
  // Below the table the time stays that of index 100.
  EXPECT_FLOAT_EQ(Calculator::GetQMTimeForPPIndex(data, 0), 17);
}

TEST(PerformanceIndex, IsTheSameInSlicesAndAtOnce) {
  ReadyCar car;
  Calculator atOnce(TestIndex(), false), slices(TestIndex(), false);
  atOnce.SetupCalculation(car.Physics, -1, 0);
  atOnce.DoInstantCalculation();
  atOnce.CalculatePerformanceIndex();
  EXPECT_GT(atOnce.PerformanceIndex, 200);

  slices.SetupCalculation(car.Physics, 60, 0);
  // Starts at 1 because the call that ends the loop isn't counted in it.
  int frames = 1;
  while (slices.ContinueCalculation() == Calculator::eState::CALCULATING) frames++;
  EXPECT_GT(frames, 5);
  slices.CalculatePerformanceIndex();
  // The pauses between slices may not change the run at all, so the times are compared exactly.
  EXPECT_EQ(slices.QuarterMileTime, atOnce.QuarterMileTime);
  slices.Stop();
  EXPECT_EQ(slices.ContinueCalculation(), Calculator::eState::CANCELLED);
}

TEST(PerformanceIndex, IsTheLowestForACarThatNeverArrives) {
  CarInfo info = TestCar();
  // Driven at the wrong axle, this car never covers the distance. The calculation has to give up
  // by itself, or the loop below would not end.
  info.BaseTyreData.RearAxleDriven = false;
  ReadyCar car(info);
  for (const bool slices : {false, true}) {
    Calculator calculator(TestIndex(), false);
    calculator.SetupCalculation(car.Physics, 1000, 0);
    if (slices)
      while (calculator.ContinueCalculation() == Calculator::eState::CALCULATING) continue;
    else
      calculator.DoInstantCalculation();
    calculator.CalculatePerformanceIndex();
    EXPECT_EQ(calculator.PerformanceIndex, 1);
    // -1 marks a run without a finish, and the index is then the lowest.
    EXPECT_EQ(calculator.QuarterMileTime, -1);
  }
}
