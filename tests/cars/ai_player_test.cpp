/*
 * Drives a simulated car with the computer's driver, and plays recorded inputs back to see the
 * same race again. In each step the driver reads the car and decides, then the car moves by his
 * inputs. A race has a grid part and a race part, and both car and driver have to be told of the
 * start. A replay counts its frames from the start of each part, and FixedUpdate moves on to the
 * next frame once the inputs of the present one are recorded or filled in.
 */
#include "cars/physics/ai_player.h"

#include <gtest/gtest.h>

#include "cars/trials/ai_run_car_physics_in_tight_loop.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "test_cars.h"

struct Driver {
  void Step(int steps = 1) {
    for (int i = 0; i < steps; i++) {
      // The driver goes first, so that the car moves by the inputs of this step and not by those
      // of the last.
      Player.DoUpdate();
      Car.Step(Player.DriverInputs());
    }
  }
  // Car must stay above Player: members are built in this order, and Player is given Car.Physics.
  ReadyCar Car;
  AIPlayer Player{Car.Physics};
};

TEST(AIPlayer, HoldsItsLaunchRPMOnceTheCountdownIsUnderWay) {
  for (const float target : {4500.0f, 2800.0f}) {
    Driver driver;
    driver.Player.SetupData.TargetLaunchRPM = target;
    driver.Player.SetupData.LaunchRPMVariation = 200;
    int blips = 0;
    // At least 500 steps are run, and then as many more as it takes to reach 5000 RPM. So the
    // countdown begins above both targets, and the driver has to bring the revs down.
    for (int i = 0; i < 500 || driver.Car.Physics.Engine.CurrentRPM < 5000;
         i++) {  // he waits, and is loud at last
      const bool before = driver.Player.DriverInputs().Throttle > 0;
      driver.Step();
      // Counts the steps at which the throttle opens after having been closed, so a long press is
      // one blip.
      blips += !before && driver.Player.DriverInputs().Throttle > 0;
    }
    EXPECT_GT(blips, 4);
    driver.Player.RaceCountdownStarted();
    // The revs get 130 steps to come down before they are measured.
    driver.Step(80 + 50);
    for (int i = 0; i < 100; i++) {
      driver.Step();
      // The band is the variation of 200 set above plus 120 of slack: for 4500 it runs from 4180
      // to 4820.
      EXPECT_NEAR(driver.Car.Physics.Engine.CurrentRPM, target, 200 + 120);
    }
  }
}

TEST(AIPlayer, RacesToTheLineAndStops) {
  Driver driver;
  CarPhysics& car = driver.Car.Physics;
  driver.Player.IsTightLoopRun = true;
  driver.Step(230);
  car.RaceStartedEventHandler();
  driver.Player.RaceStartedEventHandler();
  driver.Step();
  EXPECT_EQ(driver.Player.DriverInputs(), kShiftUp);
  int nitrous = 0;
  // The limit of 900 steps ends the loop even if the car never gets there.
  for (int i = 0; i < 900 && car.DistanceTravelled < 402; i++) {
    driver.Step();
    // The flag adds one for each step in which it is set, so the sum of 1 below means a single
    // press in the whole run.
    nitrous += driver.Player.DriverInputs().Nitrous;
  }
  EXPECT_EQ(nitrous, 1);
  EXPECT_GE(car.GearBox.CurrentGear, 4);
  driver.Player.RaceEndedEventHandler();
  driver.Step(2);
  // The whole record is compared: apart from the change down, every input is at its default.
  EXPECT_EQ(driver.Player.DriverInputs(), DriverInputs{.GearChangeDown = true});
}

// Otherwise a perfect race could be lost.
TEST(AIPlayer, IsSlowerThanAnIdealRun) {
  Driver driver;
  CarPhysics& car = driver.Car.Physics;
  for (const float launch : {3500.0f, 4700.0f, 6000.0f}) {
    driver.Player.SetupData.TargetLaunchRPM = launch;
    AIRunCarPhysicsInTightLoop run(car, driver.Player);
    run.StartTightLoopRun();
    run.RevUpPhase();
    ASSERT_TRUE(run.Execute());
    // Read now, because the calculation below drives the same car and sets this timer anew.
    const float driven = car.SpeedMileStoneTimer.QuarterMileTime();
    // The ideal run needs the best change speeds, so they are worked out before the car is graded.
    OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car);
    driver.Car.Creator.CalculatePerformanceIndex({}, false);
    EXPECT_GT(driven, car.SpeedMileStoneTimer.QuarterMileTime()) << launch;
  }
}

TEST(NetworkReplay, RunsTheSameRaceAgain) {
  Driver driver;
  AIRunCarPhysicsInTightLoop run(driver.Car.Physics, driver.Player);
  run.StartTightLoopRun();
  run.RevUpPhase();
  run.Execute();
  const float finish = driver.Car.Physics.SpeedMileStoneTimer.QuarterMileTime();
  // Far fewer entries than steps on the grid: only changes are stored.
  EXPECT_LT(run.replayData.ReplayData->GridReplayData.size(), 100u);

  // A second car, so that nothing of the first run's state can help the replay.
  ReadyCar other;
  NetworkReplay replay;
  replay.ReplayData = run.replayData.ReplayData;
  replay.Reset();
  replay.Start();
  DriverInputs inputs;
  for (int i = 0; i < 230; i++, replay.FixedUpdate()) {
    replay.FillCarInputsGrid(inputs);
    other.Step(inputs);
  }
  other.Physics.RaceStartedEventHandler();
  replay.SetPhase(eReplayPhase::RACE_PHASE);
  for (; other.Physics.DistanceTravelled < 402.325f; replay.FixedUpdate()) {
    replay.FillCarInputsRace(inputs);
    // The race part gives the presses but doesn't hold the throttle open, so it is set after each
    // fill.
    inputs.Throttle = 1;
    other.Step(inputs);
  }
  // The times must be equal to the last bit. An input played one step off would show here.
  EXPECT_EQ(other.Physics.SpeedMileStoneTimer.QuarterMileTime(), finish);
}

TEST(NetworkReplay, RecordsOnlyWhatChanges) {
  NetworkReplay replay;
  replay.AddGridFrameData(kFullThrottle);
  EXPECT_TRUE(replay.ReplayData->GridReplayData.empty()) << "it hasn't been started";
  replay.Start();
  for (const float throttle : {0.0f, 1.0f, 1.0f, 0.0f, 0.5f}) {
    replay.AddGridFrameData({.Throttle = throttle});
    replay.FixedUpdate();
  }
  // The frames are 0 to 4. Frame 0 is closed like the state before it, and frame 2 repeats frame
  // 1, so neither is stored. The throttle is kept as open or closed, so 0.5 counts as open.
  const std::vector<ReplayEvent> grid = {{.Throttle = true, .FrameIndex = 1},
                                         {.Throttle = false, .FrameIndex = 3},
                                         {.Throttle = true, .FrameIndex = 4}};
  EXPECT_EQ(replay.ReplayData->GridReplayData, grid);

  // A new phase counts its frames from 0 again, so the presses below are stored with frame 1.
  replay.SetPhase(eReplayPhase::RACE_PHASE);
  replay.AddRaceFrameData(kFullThrottle);
  replay.FixedUpdate();
  replay.AddRaceFrameData({.Throttle = 1, .GearChangeUp = true, .Nitrous = true});
  const std::vector<ReplayEvent> race = {
      {.GearUp = true, .NitrousDown = true, .Throttle = true, .FrameIndex = 1}};
  EXPECT_EQ(replay.ReplayData->RaceReplayData, race);

  replay.SetPhase(eReplayPhase::RACE_PHASE);
  DriverInputs inputs;
  // Plays frames 0 to 2. The only entry is for frame 1, so the last fill finds nothing more,
  // leaves the inputs blank and notes that the data has run out.
  for (int i = 0; i < 3; i++, replay.FixedUpdate()) replay.FillCarInputsRace(inputs);
  EXPECT_EQ(inputs, DriverInputs());
  EXPECT_TRUE(replay.HasWarnedOutOfData);
}

// Recorders of others may write two presses for one step.
TEST(NetworkReplay, PlaysEveryPress) {
  NetworkReplay replay;
  replay.ReplayData->GridReplayData = {{.Throttle = true, .FrameIndex = 1},
                                       {.Throttle = true, .FrameIndex = 1},
                                       {.Throttle = false, .FrameIndex = 1},
                                       {.Throttle = true, .FrameIndex = 5}};
  replay.ReplayData->RaceReplayData = {{.GearUp = true, .FrameIndex = 1},
                                       {.NitrousDown = true, .FrameIndex = 1},
                                       {.GearUp = true, .FrameIndex = 4}};
  std::string throttle, presses;
  DriverInputs inputs;
  replay.Start();
  for (int step = 0; step < 6; step++, replay.FixedUpdate()) {
    replay.FillCarInputsGrid(inputs);
    throttle += inputs.Throttle > 0 ? '+' : '-';
  }
  replay.SetPhase(eReplayPhase::RACE_PHASE);
  for (int step = 0; step < 6; step++, replay.FixedUpdate()) {
    replay.FillCarInputsRace(inputs);
    presses += inputs.GearChangeUp ? 'G' : inputs.Nitrous ? 'N' : '-';
  }
  // One entry is played per step. The three for frame 1 therefore fall on steps 1, 2 and 3 as
  // open, open and closed, and the throttle stays closed until frame 5.
  EXPECT_EQ(throttle, "-++--+");
  // The nitrous of frame 1 has to wait for step 2, behind the gear change. Unlike the throttle, a
  // press lasts one step.
  EXPECT_EQ(presses, "-GN-G-");
}
