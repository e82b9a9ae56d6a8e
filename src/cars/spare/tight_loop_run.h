// Measures one car off-line, with whatever upgrades and hired help it is given: how it does over a quarter
// and a half mile, and how fast and strong it is.
//
//   TightLoopRun run(car);
//   run.tightLoopCarSetup.engineUpgradeLevel = 3;
//   float quarterMile = run.StartRun();
//
// Would be used by whoever compares cars by their figures, from the debug menu or a tool.
#pragma once

class CarInfo;
struct CarUpgradeSetup;

struct TightLoopRunCarSetup {
  // Only whole levels count.
  float nitrousUpgradeLevel = 0, bodyUpgradeLevel = 0, engineUpgradeLevel = 0, turboUpgradeLevel = 0;
  float intakeUpgradeLevel = 0, tyresUpgradeLevel = 0, transUpgradeLevel = 0;
  bool mechanicActive = false;
  bool engineConsumableActive = false, tyreConsumableActive = false, nitrousConsumableActive = false;
};

class TightLoopRun {
 public:
  static constexpr int kNotMeasured = -1;

  explicit TightLoopRun(const CarInfo& car) : carInfo(&car) {}  // the record must outlive this
  virtual ~TightLoopRun() = default;

  virtual void ResetForNewCar();
  float StartRun();  // the quarter mile in seconds; kNotMeasured for a car that can't get there
  void FillInUpgradeSetup(CarUpgradeSetup& setup) const;

  TightLoopRunCarSetup tightLoopCarSetup;
  const CarInfo* carInfo;
  int lastCalculatedPPIndex = 0;  // what hired help adds depends on it

  float tightLoopQMTime = kNotMeasured, tightLoopHMTime = kNotMeasured;  // seconds
  float timeTo60 = kNotMeasured, timeTo100 = kNotMeasured;
  int minHP = kNotMeasured, maxHP = kNotMeasured;  // at idle, and as shown at its best
  int topSpeed = kNotMeasured;                     // mph
};
