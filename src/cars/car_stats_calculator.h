// The figures of a car that the frontend shows: power, weight, grip and shift time, what an upgrade would
// change, and the performance index, whose run is spread over frames where somebody watches. All on one car
// off the screen.
#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>

#include "cars/car_physics_setup_creator.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "core/singleton.h"

ENUM(eCarStatsType, PLAYER_SETUP_CAR, PLAYER_NEXT_UPGRADE_CAR, STOCK_CAR)

// Horsepower, pounds, newtons, milliseconds; and by how much an upgrade changes them.
struct UpgradeScreenCarStats {
  int CurrentHP = 0, CurrentWeight = 0, CurrentGrip = 0, CurrentGearShiftTime = 0;
  int DeltaHP = 0, DeltaWeight = 0, DeltaGrip = 0, DeltaGearShiftTime = 0;
  int UpgradedPP = 0;

  bool operator==(const UpgradeScreenCarStats&) const = default;
};

class CarStatsCalculator : public Singleton<CarStatsCalculator> {
 public:
  using SetupCreator = std::shared_ptr<CarPhysicsSetupCreator>;

  // Figures of the upgrade screen, for the widget that shows them.
  static inline Event<const UpgradeScreenCarStats&> UpgradeScreenStatsChanged;
  // A run that was spread over frames has ended: the text id of the car's name, its tier, index and quarter
  // mile.
  static inline Event<const std::string&, eCarTier, int, float> NewPPIndexCalculated;

  // ---- One car, at once
  static int PPIndexOf(CarUpgradeSetup setup);  // leaves all other figures alone
  void CalculateStatsForStockCar(const std::string& carName);
  void CalculateStatsForHumanCarWithUpgradeSetup(CarUpgradeSetup& setup);
  UpgradeScreenCarStats CalculateStatsForStockCarWithUpgrades(CarUpgradeSetup& setup, bool humanCar);
  // The car as it is beside itself with a set of upgrades near an index. Returns that set.
  CarUpgradeSetup CalculateStatsForSportsPackCars(const CarInfo& car, int basePerformanceIndex, int targetPP,
                                                  UpgradeScreenCarStats& standardCar,
                                                  UpgradeScreenCarStats& sportsPackCar, int& sportsPackNewPP);
  void OverrideStatsForSportsPackScreen(UpgradeScreenCarStats& standardCar,
                                        UpgradeScreenCarStats& sportsPackCar,
                                        const UpgradeScreenCarStats& baseStats) const;

  // ---- The figures last handed out
  void SetOutStats(eCarStatsType type);  // changes nothing while there is no such car
  int HorsePower() const { return mHorsePower; }
  int Weight() const { return mWeight; }
  int TyreGrip() const { return mTyreGrip; }
  int GearShiftTime() const { return mGearShiftTime; }
  const SetupCreator& playerCarPhysicsSetup() const { return mPlayerCar; }
  const SetupCreator& stockCarPhysicsSetup() const { return mStockCar; }

  // ---- The upgrade screen: one kind of upgrade moves from one level to another
  void CalculateStatsForUpgradeScreen(CarUpgradeSetup setup, eUpgradeType type, int currentLevel,
                                      int toLevel);
  void ResetStatCache() { mStats.clear(); }
  void ApplyUpgradeSetup() { mPlayerCar = mUpgradeScreenCar; }
  void CalculateUpgradeScreenPerformanceIndex() {
    StartPerformanceRun(mCompleted.CurrentLevel, mCompleted.ToLevel);
  }
  void CalculateSportsPackScreenPerformanceIndex();
  bool IsCalculatingPerformance() const { return mIsCalculatingPerformance; }
  void Stop();
  void DestroyFrontendPhysics();  // as the frontend leaves for a race

 private:
  struct Request {
    eUpgradeType Type = eUpgradeType::NOT_SET;
    int CurrentLevel = 0, ToLevel = 0;
  };
  struct StatKey {
    std::array<int, CarUpgradeData::NUM_UPGRADETYPES> Fitted;
    int ToLevel;
    eUpgradeType Type;
    bool IsUp;
    auto operator<=>(const StatKey&) const = default;
  };

  void OnFrame() override;

  static UpgradeScreenCarStats StatsOf(const CarPhysicsSetupCreator& car, int performanceIndex);
  CarPhysics& Physics();
  SetupCreator MakeCar(const std::string& carName);
  static void FitUpgrades(CarPhysicsSetupCreator& creator, CarUpgradeSetup& setup);
  void Grade(CarPhysicsSetupCreator& creator, bool humanCar);
  void PerformCalculateStatsForUpgradeScreen(CarUpgradeSetup setup, const Request& request);
  void StartPerformanceRun(int currentLevel, int toLevel);
  void FinishPerformanceRun();

  std::unique_ptr<CarPhysics> mPhysics;
  SetupCreator mPlayerCar, mStockCar, mUpgradeScreenCar, mSportsPackCar;
  std::optional<CarPerformanceIndexCalculator> mCalculator;
  bool mIsCalculatingPerformance = false;
  Request mCompleted;
  std::optional<Request> mWaiting;  // came while a run was going on
  std::map<StatKey, UpgradeScreenCarStats> mStats;
  int mHorsePower = 0, mWeight = 0, mTyreGrip = 0, mGearShiftTime = 0;
};
