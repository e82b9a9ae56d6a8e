/*
 * Turns a simulated quarter mile into an index and a tier, and converts between indexes, tiers and
 * times. SetupCalculation prepares a run, which DoInstantCalculation finishes in one go or
 * ContinueCalculation in portions; CalculatePerformanceIndex then reads the car's timer. The car
 * is held by pointer and must live until then. The static functions need only the data table and
 * can be used without a run.
 */
#include "cars/trials/car_performance_index_calculator.h"

#include <stdexcept>

#include "cars/physics/car_physics.h"

void CarPerformanceIndexCalculator::SetupCalculation(CarPhysics& car, int numFramesToCalculate,
                                                     float launchRPMVariation) {
  mState = eState::CALCULATING;
  mCar = &car;
  mNumFramesToCalculate = numFramesToCalculate;
  // Replaces any earlier run, so one calculator can grade several cars in turn.
  mRun.emplace(car);
  mRun->distanceOfTest = PhysicsConstants::QUARTER_MILE_DISTANCE;
  mRun->startRevRPM = car.OptimalLaunchRPM + launchRPMVariation;
  mRun->nitrousUseMPH = 60;
  mRun->StartTightLoopRun();
}

void CarPerformanceIndexCalculator::DoInstantCalculation() {
  mRun->Execute(BaseRunCarPhysicsInTightLoop::kNoLimit);
}

CarPerformanceIndexCalculator::eState CarPerformanceIndexCalculator::ContinueCalculation() {
  if (mState == eState::CANCELLED) return mState;
  // A car that has given up also counts as finished; otherwise a caller that waits for FINISHED
  // would never stop. The state is returned but not stored, so only Stop changes what the next
  // call sees.
  return mRun->Execute(mNumFramesToCalculate) || mRun->HasGivenUp() ? eState::FINISHED : eState::CALCULATING;
}

void CarPerformanceIndexCalculator::CalculatePerformanceIndex() {
  QuarterMileTime = mCar->SpeedMileStoneTimer.QuarterMileTime();
  // A run without a time must not reach the static function, which throws for it.
  if (QuarterMileTime > 0)
    CalculatePerformanceIndex(mData, QuarterMileTime, PerformanceIndex);
  else
    PerformanceIndex = MinPerfIndex;
  int lower, higher;
  CarTierEnum =
      mIgnoreTierChange ? mCar->CarTier : GetCarTierFromPPIndex(mData, PerformanceIndex, lower, higher);
}

bool CarPerformanceIndexCalculator::CalculatePerformanceIndex(const CarPerformanceIndexData& data,
                                                              float quarterMileTime, int& perfIndex) {
  // Written as a negation so that NaN is refused too.
  if (!(quarterMileTime > 0)) {
    char time[32];
    std::snprintf(time, sizeof time, "%g", static_cast<double>(quarterMileTime));
    throw std::invalid_argument("Refusing to calculate a PP from a quarter mile time of " +
                                std::string(time));
  }
  // The time of each hundred, from the slowest; the last two also serve for all that is faster.
  const float times[] = {20.0f,          data.PP100Time, data.PP200Time, data.PP300Time, data.PP400Time,
                         data.PP500Time, data.PP600Time, data.PP700Time, data.PP800Time};
  // Finds the pair of neighbouring times around the given one. With 12 seconds for 400 and 11 for
  // 500, a time of 11.25 stops at faster = 5, lies 25 hundredths of the way back from 11, and
  // gives 500 - 25 = 475. The times must fall strictly, or the step between them would be zero.
  int faster = 8;
  while (faster > 1 && !(quarterMileTime <= times[faster - 1])) faster--;
  const float slow = times[faster - 1];
  const float fast = times[faster];
  const int below = RoundToInt((quarterMileTime - fast) / ((slow - fast) / 100.0f));
  // The inner clamp keeps a huge offset from overflowing the subtraction. Times beyond either end
  // of the table are extrapolated: with 8 seconds for 700 and 5.9 for 800, a time of 5.48 gives
  // 820.
  const int index = 100 * faster - Clamp(below, -100000, 100000);
  perfIndex = Clamp(index, MinPerfIndex, MaxPerfIndex);
  return perfIndex != index;
}

eCarTier CarPerformanceIndexCalculator::GetCarTierFromPPIndex(const CarPerformanceIndexData& data,
                                                              int ppIndex, int& lower, int& higher) {
  const auto ranges = data.TierRanges();
  for (size_t tier = 0; tier < ranges.size(); tier++) {
    // Both limits are inclusive, and where ranges overlap the lower tier wins.
    if (ppIndex < ranges[tier].Lower || ppIndex > ranges[tier].Higher) continue;
    lower = ranges[tier].Lower;
    higher = ranges[tier].Higher;
    return static_cast<eCarTier>(tier);
  }
  // An index that no range holds, be it below, above or between them, is treated as tier 1 with
  // this range.
  lower = 100;
  higher = 200;
  return eCarTier::TIER_1;
}

void CarPerformanceIndexCalculator::GetPPRangeForCarTier(const CarPerformanceIndexData& data, eCarTier tier,
                                                         int& lower, int& higher) {
  const auto ranges = data.TierRanges();
  const auto number = static_cast<size_t>(tier);
  // A value that is no tier gives -1 for both limits; a negative one turns into a huge size_t and
  // fails the same test.
  lower = number < ranges.size() ? ranges[number].Lower : -1;
  higher = number < ranges.size() ? ranges[number].Higher : -1;
}

static float Ratio(int ppIndex, int lower, int higher) {
  // Not clamped, and the limits must differ. 250 within 200 to 300 gives 0.5.
  return static_cast<float>(ppIndex - lower) / static_cast<float>(higher - lower);
}

float CarPerformanceIndexCalculator::GetPPIndexRatioWithinTier(const CarPerformanceIndexData& data,
                                                               int ppIndex) {
  int lower, higher;
  GetCarTierFromPPIndex(data, ppIndex, lower, higher);
  return Ratio(ppIndex, lower, higher);
}

float CarPerformanceIndexCalculator::GetPPIndexRatioWithinTierIgnoreTierBoundaries(
    const CarPerformanceIndexData& data, int ppIndex, eCarTier baseCarTier) {
  int lower, higher;
  // Looks up the tier just under the index's own. With tiers of 200 to 299 and 300 to 399, a car
  // of the first with index 320 is measured against 200 to 299, and the clamp makes 120 / 99 a
  // plain 1.
  if (baseCarTier < GetCarTierFromPPIndex(data, ppIndex, lower, higher))
    GetCarTierFromPPIndex(data, lower - 1, lower, higher);
  return Clamp01(Ratio(ppIndex, lower, higher));
}

float CarPerformanceIndexCalculator::GetQMTimeForPPIndex(const CarPerformanceIndexData& data, int ppIndex) {
  // Each tier's slowest and fastest time.
  const float times[][2] = {{data.PP100Time, data.PP200Time},
                            {data.PP200Time, data.PP300Time},
                            {data.PP300Time, data.PP400Time},
                            {data.PP400Time, data.PP500Time},
                            {data.PP500Time, data.PP625Time}};
  const auto ranges = data.TierRanges();
  // Takes the highest tier that starts strictly below the index. An index of 300 on the border
  // thus belongs to the tier under it, at ratio 1, which gives the same time as the start of the
  // next. Indexes past the top tier get its fastest time.
  size_t tier = ranges.size() - 1;
  while (tier > 0 && ranges[tier].Lower >= ppIndex) tier--;
  const float ratio = Clamp01(Ratio(ppIndex, ranges[tier].Lower, ranges[tier].Higher));
  return times[tier][0] - (times[tier][0] - times[tier][1]) * ratio;
}
