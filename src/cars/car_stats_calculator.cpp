/*
 * Works out a car's figures by fitting its upgrades to a simulated car and noting them before and
 * after. Requests that need an answer at once go through MakeCar and FitUpgrades, and through
 * Grade where an index is wanted. The upgrade screen keeps its figures in a cache, and its index
 * comes from a run that OnFrame carries on a piece at a time. The run and the cars from MakeCar
 * share one CarPhysics, so upgrade screen requests wait while a run is going on.
 */
#include "cars/car_stats_calculator.h"

#include "cars/car_database.h"
#include "cars/car_rules.h"
#include "cars/player_cars.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"

COMPONENT(CarStatsCalculator)

static float Pounds(float kilograms) {
  return kilograms * PhysicsConstants::KGS_TO_POUNDS;
}
static float Milliseconds(float seconds) {
  return seconds * 1000.0f;
}

UpgradeScreenCarStats CarStatsCalculator::StatsOf(const CarPhysicsSetupCreator& car, int performanceIndex) {
  const CarPhysicsSetupCreator::Stats &before = car.PriorToUpgrade, &after = car.New;
  UpgradeScreenCarStats stats;
  stats.CurrentHP = before.HP;
  stats.CurrentWeight = RoundToInt(Pounds(before.Weight));
  stats.CurrentGrip = RoundToInt(before.Grip);
  stats.CurrentGearShiftTime = RoundToInt(Milliseconds(before.GearShiftTime));
  stats.DeltaHP = after.HP - before.HP;
  stats.DeltaWeight = RoundToInt(Pounds(after.Weight - before.Weight));
  stats.DeltaGrip = RoundToInt(after.Grip - before.Grip);
  stats.DeltaGearShiftTime = RoundToInt(Milliseconds(after.GearShiftTime - before.GearShiftTime));
  stats.UpgradedPP = performanceIndex;
  return stats;
}

// ---- Cars

CarPhysics& CarStatsCalculator::Physics() {
  if (!mPhysics) mPhysics = std::make_unique<CarPhysics>();
  return *mPhysics;
}

// Each creator refers to the same physics, so setting up the next car overwrites the simulated
// state of the one before. What stays good in an older creator is its stored figures,
// PriorToUpgrade and New.
CarStatsCalculator::SetupCreator CarStatsCalculator::MakeCar(const std::string& carName) {
  const CarInfo* car = CarDatabase::Instance().GetCar(carName);
  if (!car) throw std::runtime_error("there is no car to show figures of");
  return std::make_shared<CarPhysicsSetupCreator>(*car, Physics());
}

// The order matters: the first figures must be taken after the physics is initialised and before
// the upgrades go on, or the two sets would not differ by the upgrades. The caller's setup is
// changed too, with the mechanic's service switched off and tuning switched on.
void CarStatsCalculator::FitUpgrades(CarPhysicsSetupCreator& creator, CarUpgradeSetup& setup) {
  setup.IsFettled = false;
  setup.ApplyTuning = true;
  creator.InitialiseCarPhysics(setup, CarRules::Current().CarGearLightData);
  creator.SetStatsPriorToUpgrade();
  creator.ApplyCarUpgrades(setup);
  creator.SetStatsAfterUpgrade();
}

// Expects the upgrades to be fitted already: the gear change speeds are worked out from the
// physics as it stands, and the quarter mile comes after them.
void CarStatsCalculator::Grade(CarPhysicsSetupCreator& creator, bool humanCar) {
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(Physics());
  creator.CalculatePerformanceIndex(CarRules::Current().CarPPData, humanCar);
}

// Uses a physics of its own, so neither the shared car nor a run in progress is touched. The setup
// is a copy, which keeps the changes of FitUpgrades from the caller.
int CarStatsCalculator::PPIndexOf(CarUpgradeSetup setup) {
  CarPhysics physics;
  CarPhysicsSetupCreator car(*CarDatabase::Instance().GetCar(setup.CarDBKey), physics);
  FitUpgrades(car, setup);
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(physics);
  car.CalculatePerformanceIndex(CarRules::Current().CarPPData, false);
  return car.NewPerformanceIndex;
}

// No quarter mile is run here, so the car is not graded.
void CarStatsCalculator::CalculateStatsForStockCar(const std::string& carName) {
  mStockCar = MakeCar(carName);
  mStockCar->CalculateStockSetup();
}

void CarStatsCalculator::CalculateStatsForHumanCarWithUpgradeSetup(CarUpgradeSetup& setup) {
  mPlayerCar = MakeCar(setup.CarDBKey);
  FitUpgrades(*mPlayerCar, setup);
  Grade(*mPlayerCar, true);
}

UpgradeScreenCarStats CarStatsCalculator::CalculateStatsForStockCarWithUpgrades(CarUpgradeSetup& setup,
                                                                                bool humanCar) {
  mStockCar = MakeCar(setup.CarDBKey);
  FitUpgrades(*mStockCar, setup);
  Grade(*mStockCar, humanCar);
  const UpgradeScreenCarStats stats = StatsOf(*mStockCar, mStockCar->NewPerformanceIndex);
  // The figures handed out are those before the upgrades; the changes are found only in the
  // returned stats.
  mHorsePower = stats.CurrentHP;
  mWeight = stats.CurrentWeight;
  mTyreGrip = stats.CurrentGrip;
  mGearShiftTime = stats.CurrentGearShiftTime;
  ResetStatCache();
  return stats;
}

// Rounds up, unlike StatsOf: a grip of 1000.2 becomes 1001 here and 1000 there. PLAYER_SETUP_CAR
// is the case that falls through to mPlayerCar.
void CarStatsCalculator::SetOutStats(eCarStatsType type) {
  const SetupCreator& car = type == eCarStatsType::STOCK_CAR                 ? mStockCar
                            : type == eCarStatsType::PLAYER_NEXT_UPGRADE_CAR ? mUpgradeScreenCar
                                                                             : mPlayerCar;
  if (!car) return;
  const auto up = [](float value) { return TruncateToInt(std::ceil(value)); };
  mHorsePower = car->New.HP;
  mWeight = up(Pounds(car->New.Weight));
  mTyreGrip = up(car->New.Grip);
  mGearShiftTime = up(Milliseconds(car->New.GearShiftTime));
}

// ---- The upgrade screen

void CarStatsCalculator::CalculateStatsForUpgradeScreen(CarUpgradeSetup setup, eUpgradeType type,
                                                        int currentLevel, int toLevel) {
  const Request request{type, currentLevel, toLevel};
  // Fitting another car now would change the physics under the run. Only the latest request is
  // kept, and its setup is dropped, because FinishPerformanceRun takes the player's current one.
  if (mIsCalculatingPerformance) {
    mWaiting = request;
    return;
  }
  // Noted on a cache hit as well, since a later performance run takes its type and levels from
  // here.
  mCompleted = request;
  // The key holds the fitted levels but no car name, so the cache serves one car at a time and has
  // to be reset before another is shown.
  StatKey key{.Fitted = {}, .ToLevel = toLevel, .Type = type, .IsUp = toLevel > currentLevel};
  for (size_t i = 0; i < key.Fitted.size(); i++) key.Fitted[i] = setup.UpgradeStatus[i].levelFitted;
  auto known = mStats.find(key);
  if (known == mStats.end()) {
    PerformCalculateStatsForUpgradeScreen(std::move(setup), request);
    const CarPhysicsSetupCreator& car = *mUpgradeScreenCar;
    UpgradeScreenCarStats stats = StatsOf(car, car.NewPerformanceIndex);
    // Counted from the figure as shown, so that both add up to that of the car once it is upgraded.
    stats.DeltaGrip = RoundToInt(car.New.Grip - static_cast<float>(stats.CurrentGrip));
    known = mStats.emplace(key, stats).first;
  }
  UpgradeScreenStatsChanged(known->second);
}

// Levels count from 1, and each is applied singly. Going from 2 to 4 adds levels 3 and 4; going
// from 4 to 2 takes off 4, then 3. With equal levels neither loop runs and the changes are 0.
void CarStatsCalculator::PerformCalculateStatsForUpgradeScreen(CarUpgradeSetup setup,
                                                               const Request& request) {
  mUpgradeScreenCar = MakeCar(setup.CarDBKey);
  CarPhysicsSetupCreator& car = *mUpgradeScreenCar;
  FitUpgrades(car, setup);
  // Replaces the figures that FitUpgrades took before any upgrade, so that the change shown is
  // that of this one step.
  car.SetStatsPriorToUpgrade();  // as it is fitted now
  for (int level = request.CurrentLevel; level < request.ToLevel; level++)
    car.ApplyDeltaCarUpgrade(request.Type, level + 1);
  for (int level = request.CurrentLevel; level > request.ToLevel; level--)
    car.ApplyNegativeDeltaCarUpgrade(request.Type, level);
  car.SetStatsAfterUpgrade();
}

void CarStatsCalculator::StartPerformanceRun(int currentLevel, int toLevel) {
  constexpr int kStepsInAFrame = 60;
  // Fits the car afresh, because the shared physics may have held another car since the request
  // was answered.
  PerformCalculateStatsForUpgradeScreen(*PlayerCars::CurrentCarUpgradeSetup(),
                                        {mCompleted.Type, currentLevel, toLevel});
  OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(Physics());
  ResetStatCache();
  mIsCalculatingPerformance = true;
  mCalculator.emplace(CarRules::Current().CarPPData, true);
  mCalculator->SetupCalculation(Physics(), kStepsInAFrame, 0);
}

void CarStatsCalculator::OnFrame() {
  if (!mIsCalculatingPerformance) return;
  if (mCalculator->ContinueCalculation() == CarPerformanceIndexCalculator::eState::FINISHED)
    FinishPerformanceRun();
}

void CarStatsCalculator::FinishPerformanceRun() {
  // Must be cleared before the waiting request is sent on below, or that request would only be put
  // back to wait.
  mIsCalculatingPerformance = false;
  mCalculator->CalculatePerformanceIndex();
  NewPPIndexCalculated(mUpgradeScreenCar->carInfo.MediumName(), mCalculator->CarTierEnum,
                       mCalculator->PerformanceIndex, mCalculator->QuarterMileTime);
  if (!mWaiting) return;
  // Empties mWaiting as it takes the request, so that it is answered once.
  const Request request = *std::exchange(mWaiting, std::nullopt);
  CalculateStatsForUpgradeScreen(*PlayerCars::CurrentCarUpgradeSetup(), request.Type, request.CurrentLevel,
                                 request.ToLevel);
}

// Ends a run without announcing an index and forgets the waiting request.
void CarStatsCalculator::Stop() {
  if (mCalculator) mCalculator->Stop();
  mIsCalculatingPerformance = false;
  mWaiting.reset();
}

void CarStatsCalculator::DestroyFrontendPhysics() {
  Stop();
  // The calculator was set up on this physics, so it goes first. Physics() makes a new one when
  // next needed.
  mCalculator.reset();
  mPhysics.reset();
}
