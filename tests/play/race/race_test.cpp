/*
 * Plays whole races through the game's own input and screens, then checks results, physics,
 * pausing and set-up against each other. The fixture holds the game, a driver for it and a copy of
 * the first ladder event. A test alters the event, the car or the way of driving, calls Start, and
 * then steps frames until a state or a condition is reached. What happened is read from singletons
 * such as RaceController, CompetitorManager and RaceResultsTracker, so the helpers describe
 * whichever race is current. One group also runs the recorded presses a second time without a
 * scene and expects the very same time.
 */
#include <gmock/gmock.h>
#include <malloc.h>

#include <set>

#include "career/boost_nitrous.h"
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_rules.h"
#include "cars/physics/car_physics.h"
#include "cars/trials/network_replay.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "data/currency_database.h"
#include "economy/fuel_manager.h"
#include "engine/app/screen_capture.h"
#include "engine/base/file.h"
#include "engine/draw/draw.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "engine/sound/sound.h"
#include "handover/race.h"
#include "net/user_manager.h"
#include "online/replays/player_info.h"
#include "platform/android_specific.h"
#include "platform/desktop_pictures.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/race_state_race.h"
#include "race_scene/strip/race_environment_settings.h"
#include "screens/loading/loading_screen_manager.h"
#include "screens/results/race_re_common.h"
#include "social/screenshot_capture.h"
#include "social/social_game_platform_selector.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "ui/input/touch_manager.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"

namespace {

using enum RaceStateEnum;

// The first race of the ladder, in the opponent's own car with some nitrous.
class Race : public testing::Test {
 protected:
  // Done in the body because event is itself made from race. Tests call this again with 5 for a
  // car that finishes far ahead, or with 0 for one without nitrous of its own.
  Race() { race.TakeCarLike(event); }

  // Follows the pointer unchecked, so results must exist by then. The rival's are read through
  // Them directly, as it is null in a race run alone.
  static const RaceResultsData& You() { return *RaceResultsTracker::You(); }
  static float Clock() { return PlayedRace::Car().SpeedMileStoneTimer.CurrentTime(); }
  // A button that isn't in the world counts as not offered, just like one that is disabled.
  static bool IsOffered(const char* button) {
    const Ref object = World::Find(button);
    return object &&
           object->Get<DummyTextButton>()->Runtime()->CurrentState() != BaseRuntimeControl::State::Disabled;
  }

  // The metres count from the start line, not from the call: DriveFor(300) followed by
  // DriveFor(350) drives only 50 more. A failed ASSERT in here returns from the helper alone, and
  // the calling test goes on.
  void DriveFor(float metres) {
    ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
    ASSERT_TRUE(race.DriveUntil([=] { return PlayedRace::Car().DistanceTravelled > metres; }));
  }
  void Pause() {
    game.Press("Escape");
    ASSERT_EQ(PlayedGame::CurrentScreen(), ScreenID::Pause);
  }
  // Goes straight to the controller, without the pause screen or its quit button.
  void Leave() {
    RaceController::Instance()->BackToFrontend();
    ASSERT_TRUE(race.ReachFrontend());
  }

  // The order of these three matters: race is built on game and event is read from race. They are
  // destroyed in reverse, so the game outlives its driver.
  PlayedGame game;
  PlayedRace race{game};
  RaceEventData event = race.FirstLadderRace();
};

// The waits follow the order of a race, from loading to the finish, because each picture needs the
// one before it to have passed.
TEST_F(Race, IsWonByDrivingWell) {
  race.Start(event);
  game.Step(3);
  game.Picture("Race-loading");
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1.5f);
  game.Picture("Race-intro");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::precountdown));
  game.Wait(1.2f);
  game.Picture("Race-grid");
  ASSERT_TRUE(race.DriveUntil([] { return Clock() > 0.4f; }));
  game.Picture("Race-launch");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().IsUsingNitrous; }));
  game.Wait(0.5f);
  game.Picture("Race-nitrous");
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().GearBox.CurrentGear == 3; }));
  game.Wait(0.2f);
  game.Picture("Race-shift");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::end));
  game.Wait(0.9f);
  game.Picture("Race-won");
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::RaceRewards);

  const RaceResultsData& you = You();
  EXPECT_TRUE(you.IsWinner);
  EXPECT_LT(you.RaceTime, RaceResultsTracker::Them->RaceTime);
  EXPECT_TRUE(you.GreatLaunch);
  EXPECT_TRUE(you.UsedNitrous);
  // The launch from gear 0 into first isn't counted as a change: finishing in fourth means three,
  // 1 to 2, 2 to 3 and 3 to 4.
  EXPECT_EQ(you.NumberOfChanges, you.FinishGear - 1);
  EXPECT_EQ(you.NumberOfOptimalChanges, you.NumberOfChanges);

  ASSERT_TRUE(PlayedResults(game).LeaveForFrontend());
  EXPECT_TRUE(TouchManager::Instance()->GesturesEnabled());
  // This is the total kept with the car in the profile, not the distance in the physics, so it
  // shows that the race was added to it.
  EXPECT_GT(Player().GetCurrentCar()->DistanceTravelled, PhysicsConstants::QUARTER_MILE_DISTANCE);
  EXPECT_TRUE(game.StepUntil([] { return !LoadingScreenManager::Instance()->IsShowingLoading(); }));
  EXPECT_TRUE(PlayedGarage(game).ReachWorkshop());
  game.Picture("Workshop-after-race");
}

TEST_F(Race, IsLostByDrivingBadly) {
  race.How = Driving::Badly;
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(end));
  game.Wait(0.9f);
  game.Picture("Race-lost");
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_FALSE(You().IsWinner);
  EXPECT_TRUE(RaceResultsTracker::Them->IsWinner);
  EXPECT_FALSE(You().GreatLaunch);
  EXPECT_EQ(You().NumberOfOptimalChanges, 0);
  // The winner has really crossed the line, so his result must equal his own timer exactly, with
  // no estimate in it.
  EXPECT_EQ(RaceResultsTracker::Them->RaceTime,
            PlayedRace::OpponentsCar().SpeedMileStoneTimer.QuarterMileTime());
}

TEST_F(Race, IsDrivenWithTheMouseAlone) {
  // A second driver on the same game. The fixture's own has only provided the car and the event.
  PlayedRace byMouse(game, Driving::Well, PlayedRace::Mouse);
  byMouse.Start(event);
  ASSERT_TRUE(byMouse.DriveToResult());
  EXPECT_TRUE(You().IsWinner);
  EXPECT_TRUE(You().GreatLaunch);
  EXPECT_TRUE(You().UsedNitrous);
  // One click must give one change, neither lost nor doubled. The launch isn't among these
  // presses.
  EXPECT_EQ(You().NumberOfChanges, byMouse.GearUpPresses);
}

// Neither press is taken for a pedal or a gear, though it is held until the pedals have come.
TEST_F(Race, ShowsItsCarsUntilEnterOrAClick) {
  // Makes Return a gear key as well, so that the press which skips the intro could also be
  // mistaken for a change.
  KeyMappings::Instance()->SetMapping(KeyMappings::Action::GEAR_UP, Key::Return);
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  const char* whereThePedalWillBe = "press 1198,100";
  // The first pass uses the key and the second the pointer, each as a pair of press and release so
  // that it can be held in between.
  for (const auto& [press, letGo] :
       {std::pair{"key down Return", "key up Return"}, {whereThePedalWillBe, "release"}}) {
    game.Wait(1.5f);
    ASSERT_EQ(PlayedRace::State(), enter);
    game.Play(press);
    game.Step(4);
    EXPECT_EQ(PlayedRace::State(), precountdown) << press;
    // Still held while the grid appears. Only after the release is it checked that the state
    // hasn't moved on and the gear is still 0.
    game.Wait(1.5f);
    game.Play(letGo);
    game.Wait(0.5f);
    game.Picture("Race-skipped");
    EXPECT_EQ(PlayedRace::State(), precountdown) << press;
    EXPECT_EQ(PlayedRace::Car().GearBox.CurrentGear, 0) << press;
    // Takes the race back to its intro, which the next pass asserts before it presses.
    RaceController::Instance()->ResetRace();
  }
}

TEST_F(Race, IsRunAloneAndOverHalfAMile) {
  // Without a car for the rival there is no competitor and no result for one, hence the null Them
  // below.
  event.AICar.clear();
  event.IsHalfMile = true;
  race.Start(event);
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_TRUE(You().IsWinner);
  EXPECT_FALSE(RaceResultsTracker::Them);
  // Exact equality shows that the result comes from the half-mile mark and not from the
  // quarter-mile one passed on the way.
  EXPECT_EQ(You().RaceTime, PlayedRace::Car().SpeedMileStoneTimer.HalfMileTime());
  EXPECT_EQ(You().SpeedWhenCrossingFinishLine, PlayedRace::Car().SpeedMileStoneTimer.SpeedAtHalf());
}

TEST_F(Race, RocksTheCarOnTheGridAndNotInAPause) {
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(countdown));
  const SceneObject& body = *CompetitorManager::Instance()->LocalCompetitor()->CarVisuals->BodyNode();
  // Taken before the throttle is touched, as the height to compare with once the engine has rocked
  // the body.
  const float atRest = body.Position().y;
  game.Play("key down UpArrow");
  game.Wait(1);
  EXPECT_GT(body.Forward().y, 0.002f);  // its nose is up
  EXPECT_GT(body.Position().y, atRest);
  game.Play("key up UpArrow");
  Pause();
  // The throttle has just been released, so the body would be swinging back if the pause didn't
  // hold it for these ten frames.
  const Quaternion held = body.Rotation();
  game.Step(10);
  EXPECT_EQ(body.Rotation(), held);
  game.Press("Escape");
  // Long enough for the body to settle, yet short enough that the countdown is still running, as
  // the next line makes sure.
  game.Wait(1.7f);
  ASSERT_EQ(PlayedRace::State(), countdown);
  EXPECT_NEAR(body.Forward().y, 0, 0.001f);
}

TEST_F(Race, WorksOutTheTimeOfAnOpponentFarBehind) {
  race.TakeCarLike(event, 5);
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(end));
  // The race ends with the rival still on the strip. His time is then the clock plus what is left
  // at his present speed: 40 m at 50 m/s would add 0.8 s. The check for more than 1 m keeps the
  // test from passing on a rival who is already home.
  const float left = PhysicsConstants::QUARTER_MILE_DISTANCE - PlayedRace::OpponentsCar().DistanceTravelled;
  ASSERT_GT(left, 1);
  EXPECT_NEAR(RaceResultsTracker::Them->RaceTime, Clock() + left / PlayedRace::OpponentsCar().SpeedMS, 0.05f);
}

TEST_F(Race, SlowsDownForACloseFinish) {
  race.Start(event);
  DriveFor(300);
  // Whoever has driven better: they come to the line side by side.
  auto& opponent = const_cast<CarPhysics&>(PlayedRace::OpponentsCar());
  // While time runs normally the rival is put 0.7 m behind the player every frame: with the player
  // at 380 and him at 376, he is moved by 3.3. Once time slows he is left alone, so the finish
  // itself is driven by the physics.
  ASSERT_TRUE(race.DriveUntil([&] {
    if (Time::Scale() == 1)
      opponent.DebugAddToPosition(PlayedRace::Car().DistanceTravelled - 0.7f - opponent.DistanceTravelled);
    return Time::Scale() < 0.2f;
  }));
  const SceneObject& car = *CompetitorManager::Instance()->LocalCompetitor()->SceneObject;
  // In slow motion a frame may be shorter than a physics step, so the car in the scene must still
  // glide by speed times frame time. At 50 m/s and 0.003 s that is 0.15 m, with 0.046 m allowed
  // either way.
  for (int frame = 0; frame < 10; ++frame) {
    const float before = car.Position().z;
    game.Step();
    const float expected = PlayedRace::Car().SpeedMS * Time::Delta();
    EXPECT_NEAR(car.Position().z - before, expected, expected * 0.3f + 0.001f);
    EXPECT_EQ(CarPhysics::StepTime, 0.02f);  // for whatever runs off-line meanwhile
  }
  DriveFor(PhysicsConstants::QUARTER_MILE_DISTANCE - 0.4f);
  game.Picture("Race-close-finish");
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_NEAR(You().RaceTime, RaceResultsTracker::Them->RaceTime, 0.1f);
  // The slow motion must be gone by the result, or everything after the race would run slowly too.
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_EQ(Time::FixedDelta(), 0.02f);
}

// A gap of half a thousandth counts as a tie and two thousandths don't. When the player is the
// slower one in a tie, the rival's time is raised to his: 11.5005 against 11.5 wins and turns the
// 11.5 into 11.5005, so that the times shown never contradict the verdict.
TEST(RaceFinish, GivesADeadHeatToThePlayer) {
  const struct {
    float You, Them;
    bool Wins;
    float TheirsAfter;
  } cases[] = {{11.5f, 11.5005f, true, 11.5005f},
               {11.5005f, 11.5f, true, 11.5005f},
               {11.5f, 11.5f, true, 11.5f},
               {11.502f, 11.5f, false, 11.5f}};
  // Copied by value because IsWinner may change the second time it is given, and the table is
  // const.
  for (auto one : cases) {
    EXPECT_EQ(RaceStateRace::IsWinner(one.You, one.Them), one.Wins) << one.You;
    EXPECT_EQ(one.Them, one.TheirsAfter);
  }
}

TEST_F(Race, OfAFeatureCarEndsWithTheAgentsPraise) {
  // Added to the live database, where the controller looks for it. The steps below then complete
  // it, mark it as begun and drop the cached choice, so that the new entry is the one found.
  FeatureCarConfig& feature = FeatureCarDatabase::Instance().Data().FeatureCars.emplace_back();
  feature.Car = event.AICar;
  feature.StartDate = feature.EndDate = "01/06/2026";
  event.EventName = "TEXT_EVENT_REGULATION_1";
  // Two copies of one event, told apart only by the ids set below, so that there is a first win
  // and a final one.
  feature.RaceEvents = {event, event};
  feature.RaceEvents.front().EventID = 70001;
  feature.RaceEvents.back().EventID = 70002;
  feature.PostProcess();
  feature.GetProfileData().StartDateElapsed = true;
  FeatureCarController::InvalidateFeatureCarCache();
  // The event is asked for anew on each pass, so the second pass gets the one still to be won, and
  // with it the title for the last win.
  for (const char* title : {"TEXT_FCAR_RACEWIN_1_TITLE", "TEXT_FCAR_RACEWIN_FINAL_TITLE"}) {
    race.Start(*RaceEventQuery::GetFeatureCarEvent(feature, false));
    ASSERT_TRUE(race.DriveUntil([] {
      // Only frames that somebody asks for are drawn here, and the photograph is taken at the line.
      if (std::getenv("VEXA_PICTURES") && PlayedRace::State() == RaceStateEnum::race &&
          std::abs(PlayedRace::Car().DistanceTravelled - RaceController::RaceDistance()) < 5)
        ScreenCapture::Request([](const Image&) {});
      return PlayedRace::State() >= end;
    }));
    ASSERT_TRUE(game.ReachPopUp(600));
    EXPECT_EQ(PopUpTitle(), title);
    EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::Dummy);  // the results wait for it
    game.Picture("Race-feature-won");
    game.Confirm();
    ASSERT_TRUE(game.ReachPopUp()) << "he is offered the photograph of it";
    game.Picture("Race-feature-photo");
    game.Confirm();
    EXPECT_TRUE(game.Reach(ScreenID::RaceRewards));
    ASSERT_TRUE(PlayedResults(game).LeaveForFrontend());
    game.CloseNotices();
  }
  // One photograph was accepted after each of the two wins.
  EXPECT_EQ(ListFiles(DesktopPictures::Folder()).size(), 2u);
}

// ---- The scene is the physics

// Watches a race in the scene, and runs the presses that were recorded there again without one.
class OffLine : public PlainObject {
 public:
  // The handlers keep the step numbers of the latest countdown and start, so after a restart the
  // times of the new race replace the old ones. It must be built while the controller exists and
  // before the countdown begins.
  OffLine() {
    RaceEvents& events = RaceController::Instance()->Events;
    events.HandleEvent(RaceEvents::eEvent::RaceCountdownStarted,
                       {this, [this] { mCountdown = Time::StepCount(); }});
    events.HandleEvent(RaceEvents::eEvent::RaceStart, {this, [this] { mStart = Time::StepCount(); }});
  }

  // Belongs to the competitor in the scene, so it can be read only while that race is still
  // loaded.
  static const NetworkReplayData& Recorded() {
    return *CompetitorManager::Instance()->LocalCompetitor()->RecordableReplayData->ReplayData;
  }

  // Builds a fresh car from the same upgrades and rules as the raced one, feeds it the recorded
  // presses step by step and returns its time. The result is negative if the car never gets there.
  float QuarterMileTime() const {
    const CarUpgradeSetup& upgrades = *RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup;
    CarPhysics car;
    CarPhysicsSetupCreator creator(*CarDatabase::Instance().GetCar(upgrades.CarDBKey), car);
    creator.InitialiseCarPhysics(upgrades, CarRules::Current().CarGearLightData);
    creator.ApplyCarUpgrades(upgrades);
    // Needs the finished set-up with its upgrades. The reset comes after it, so that the run
    // starts from a car at rest.
    OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(car);
    car.ResetPhysics();
    // Works on a copy of the recording, so that playing it back leaves the race's own one
    // untouched.
    NetworkReplay presses;
    *presses.ReplayData = Recorded();
    presses.Start();
    // Both ends are left out: with the countdown at step 100 and the start at 250, steps 101 to
    // 249 run, which is 149. One step more or less would alter the engine speed at the launch and
    // so the time.
    for (uint64_t step = mCountdown + 1; step < mStart; ++step) {
      presses.FillCarInputsGrid(car.DriverInputs);
      car.RunCarPhysics();
      presses.FixedUpdate();
    }
    // The recording and the car must both change over before the first step of the race, since
    // grid and race inputs are read by different calls.
    presses.SetPhase(eReplayPhase::RACE_PHASE);
    car.RaceStartedEventHandler();
    // The timer stays below zero until the mark is passed. The limit of 5000 steps, 100 s at 0.02
    // s each, ends a run whose car never arrives.
    while (car.SpeedMileStoneTimer.QuarterMileTime() < 0 && presses.physicsFrameIndex < 5000) {
      presses.FillCarInputsRace(car.DriverInputs);
      // From first gear on the throttle is held fully open here, whatever the recording gave.
      if (car.GearBox.CurrentGear > 0) car.DriverInputs.Throttle = 1;
      car.RunCarPhysics();
      presses.FixedUpdate();
    }
    return car.SpeedMileStoneTimer.QuarterMileTime();
  }

 private:
  uint64_t mCountdown = 0, mStart = 0;
};

// So far ahead that the finish is not a close one.
class ExactRace : public Race, public testing::WithParamInterface<int> {
 protected:
  // Uses EXPECT because gtest's ASSERT can't be used in a constructor. The frame rate has to be
  // set before the race starts.
  ExactRace() {
    race.TakeCarLike(event, 5);
    race.FramesASecond = GetParam();
    race.Start(event);
    EXPECT_TRUE(race.WaitFor(enter));
    offLine.emplace();
  }
  // No tolerance: the scene and the bare physics must agree to the last bit, whatever the frame
  // rate.
  void FinishAndCompare() {
    ASSERT_TRUE(race.DriveTo(end));
    EXPECT_EQ(You().RaceTime, offLine->QuarterMileTime());
    // Each press came to one step, and so did the launch.
    EXPECT_EQ(std::ranges::count(OffLine::Recorded().RaceReplayData, true, &ReplayEvent::GearUp),
              race.GearUpPresses + 1);
  }

  // Empty at first, because it can be built only once the race scene and its controller are there.
  std::optional<OffLine> offLine;
};

// Physics runs 50 steps a second, so these rates lie on both sides of it. At 12 a frame has to
// cover about four steps, while at 144 only about one frame in three brings a step.
INSTANTIATE_TEST_SUITE_P(FramesASecond, ExactRace, testing::Values(12, 30, 60, 144),
                         testing::PrintToStringParamName());

TEST_P(ExactRace, TakesAsLongAsOffLine) {
  FinishAndCompare();
}

TEST_P(ExactRace, AlsoAfterAPauseAndARestart) {
  DriveFor(250);
  Pause();
  game.Tap("RestartButton");
  ASSERT_EQ(PlayedRace::State(), enter);
  // The recording begins again with the restart, so the presses of the abandoned run mustn't be
  // counted against it.
  race.GearUpPresses = 0;
  DriveFor(100);
  Pause();
  const float clock = Clock();
  game.Press("RightArrow");  // no gear is changed behind the pause
  EXPECT_EQ(Clock(), clock);
  game.Play("key Escape");
  FinishAndCompare();
}

// ---- Around the line, and before the next start

TEST_F(Race, ARestartJustAfterTheStartCountsDownInFull) {
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  double begin = 0, counted[2] = {};
  RaceController::Instance()->Events.HandleEvent(RaceEvents::eEvent::RaceCountdownStarted,
                                                 {nullptr, [&] { begin = Time::Now(); }});
  // The handler sets begin at every countdown, so each pass measures its own. The first is the
  // normal length and the second follows a restart.
  for (double& seconds : counted) {
    ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
    seconds = Time::Now() - begin;
    // The throttle stays down through the pause and the restart, and is let go only when the new
    // run is already set up.
    game.Play("key down UpArrow\n+5 key Escape");
    ASSERT_TRUE(game.Reach(ScreenID::Pause));
    game.Tap("RestartButton");
    game.Play("key up UpArrow");
  }
  EXPECT_GT(counted[0], 3);
  EXPECT_NEAR(counted[1], counted[0], 0.1);
}

TEST_F(Race, WhoHasCrossedTheLineNeitherPausesNorShiftsOnceMore) {
  race.TakeCarLike(event, 5);  // so far ahead that the race goes on without him
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  // The player has finished but the race still runs for the rival, which is the only stretch where
  // a late pause could slip in.
  ASSERT_TRUE(race.DriveUntil([] { return RaceController::Instance()->HasHumanTimeBeenSet(); }));
  ASSERT_EQ(PlayedRace::State(), RaceStateEnum::race);
  RaceController::Instance()->Inputs->onPauseButton();
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  ASSERT_TRUE(race.DriveTo(end));
  auto& car = const_cast<CarPhysics&>(PlayedRace::Car());
  // Puts the car back in a middle gear with a change still waiting. If a step after the finish
  // took it, the gear would become 3.
  car.GearBox.CurrentGear = 2;
  car.DriverInputs.GearChangeUp = true;  // in the last step
  game.Wait(0.5f);
  EXPECT_EQ(car.GearBox.CurrentGear, 2);
}

// As the player crosses the line, the rival's time can only be guessed.
TEST_F(Race, WinningByASecondCountsWithTheTimeThatTheResultsShow) {
  const auto lead = [] { return RaceResultsTracker::Them->RaceTime - You().RaceTime; };
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  ASSERT_TRUE(race.DriveLeadingBy(20, [] { return RaceController::Instance()->HasHumanTimeBeenSet(); }));
  ASSERT_TRUE(You().IsWinner);
  // At 20 m behind, the guess is less than a second. Moving him 60 m further back makes the real
  // gap larger than the guess: at 50 m/s, 80 m would be 1.6 s instead of 0.4. The achievement must
  // follow the final figure.
  EXPECT_LT(lead(), 1);
  CompetitorManager::Instance()->OtherCompetitor()->CarPhysics->DebugAddToPosition(-60);
  ASSERT_TRUE(race.DriveTo(end));
  EXPECT_GT(lead(), 1);
  EXPECT_NE(SocialGamePlatformSelector::RecordOf(Achievements::Entries::WinByASecond)->status,
            AchievementData::locked);
}

TEST_F(Race, TheMechanicGivesTheGripThatShePromisesForAsManyRaces) {
  // Read before and during the tuned race, to show that the mechanic's grip doesn't alter the
  // car's rating.
  const auto index = [] { return Player().GetCurrentCar()->CurrentPPIndex; };
  Player().UpdateCurrentPhysicsSetup();
  const int untuned = index();
  Player().MechanicTuningRacesRemaining = 1;
  race.How = Driving::Badly;
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  const CarInfo& car = *Player().GetCurrentCar()->CarInfo();
  // The extra grip must be more than 1.5 percent of the tyre's maximum. With one race paid for, it
  // has to be 0 again after the restart below.
  EXPECT_GT(PlayedRace::Car().FettledTyreFactor, car.BaseTyreData.TireGripMax * 0.015f);
  EXPECT_EQ(index(), untuned);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(PlayedResults(game).Restart());
  ASSERT_TRUE(race.WaitFor(enter));
  EXPECT_EQ(PlayedRace::Car().FettledTyreFactor, 0);
  EXPECT_TRUE(race.DriveToResult());
}

TEST_F(Race, TheNextEventOfThePinIsRacedFromTheResults) {
  const RaceEventData& first =
      RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents[0];
  race.Start(first);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(You().IsWinner);
  ASSERT_TRUE(PlayedResults(game).Skip());
  // Calls the button's method on the results screen beneath the live one.
  LiveScreen().GetBelow<RaceReCommon>(true)->CallAfter(0, "OnNextRaceCallback");
  // Waits for the new race to begin setting up, or DriveToResult could be satisfied by the one
  // just finished.
  ASSERT_TRUE(game.StepUntil([] { return PlayedRace::State() == RaceStateEnum::setup; }));
  ASSERT_TRUE(race.DriveToResult()) << "its cars move";
  EXPECT_NE(You().EventID, first.EventID);
}

// ---- Pausing

TEST_F(Race, PausesAndRestartsForFuel) {
  race.Start(event);
  ASSERT_TRUE(race.DriveTo(countdown));
  Pause();
  // In the countdown the race can be left but not restarted.
  EXPECT_FALSE(IsOffered("RestartButton"));
  EXPECT_TRUE(IsOffered("QuitButton"));
  game.Press("Return");
  EXPECT_EQ(Time::Scale(), 1);

  DriveFor(60);
  game.Tap("Pause");
  EXPECT_FALSE(World::Find("Pause"));
  game.Picture("Pause");
  // Read just before the tap, so that the difference is the price of this one restart.
  const int fuel = FuelManager::Instance().GetFuel();
  game.Tap("RestartButton");
  EXPECT_EQ(FuelManager::Instance().GetFuel(), fuel - CurrencyDatabase::FuelCostForEvent(&event));
  EXPECT_EQ(PlayedRace::State(), enter);
  EXPECT_EQ(PlayedRace::Car().DistanceTravelled, 0);
  EXPECT_EQ(Time::Scale(), 1);

  DriveFor(10);
  Frame::SetFocus(false);  // another window comes to the front
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  Frame::SetFocus(true);
  game.Press("Escape");
  EXPECT_EQ(Time::Scale(), 1);

  // With nothing in the tank, Restart must open a popup instead of a race. Escape closes that and
  // leaves the pause standing, while confirming it leads out to the frontend.
  FuelManager::Instance().EmptyTank();
  Frame::SetPaused(true);  // the window is minimised
  Frame::SetPaused(false);
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  game.Tap("RestartButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.Picture("Pause-no-fuel");
  game.Press("Escape");  // answers the popup, and no more
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::Pause);
  game.Tap("RestartButton");
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
  EXPECT_TRUE(race.ReachFrontend());
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(Race, IsNotGivenUpByTheClickThatBringsItsWindowBack) {
  // Sets both what the platform answers when asked and the event that the frame sends, so the two
  // never disagree.
  const auto bringToFront = [](bool front) {
    AndroidSpecific::IsInFront = [front] { return front; };
    Frame::SetFocus(front);
  };
  race.Start(event);
  DriveFor(20);
  // Each button is tapped in the moment the window returns. Quit and Restart must do nothing, so
  // the distance is kept and time stays at 0. Resume alone may act, which sets time to 1.
  for (const char* button : {"QuitButton", "RestartButton", "ResumeButton"}) {
    SCOPED_TRACE(button);
    bringToFront(false);
    game.Step();
    ASSERT_TRUE(game.Reach(ScreenID::Pause));
    bringToFront(true);
    game.Tap(button);
    EXPECT_GT(PlayedRace::Car().DistanceTravelled, 20);
    EXPECT_EQ(Time::Scale(), button == std::string_view("ResumeButton"));
  }
  // The same button works once the pause was opened with the window in front, so it is only the
  // returning click that is ignored.
  Pause();
  game.Tap("RestartButton");
  EXPECT_EQ(PlayedRace::Car().DistanceTravelled, 0);
}

TEST_F(Race, DoesNotLeaveItsCarsIndexOnThePlayersCard) {
  race.Start(event);
  DriveFor(10);
  Leave();
  // Raises the rating in place and keeps the new value, 350 if it was 300. The card must show this
  // one and not a figure left over from the race.
  const int upgraded = Player().GetCurrentCar()->CurrentPPIndex += 50;
  PlayerInfo card;
  card.PopulateFromLocalProfile();
  EXPECT_THAT(card.Top10CarsPPIndex, testing::Contains(upgraded));
}

TEST_F(Race, IsGivenUpOnceHoweverFastThePlayerClicks) {
  Player().MechanicTuningRacesRemaining = 3;
  race.Start(event);
  DriveFor(20);
  Pause();
  const int fuel = FuelManager::Instance().GetFuel();
  BaseScreen* screen = VexaScreenManager::Instance()->ActiveScreen();
  // All three are queued before any of them runs. Only the first may count: one tuned race is used
  // up, 3 to 2, and the restart takes no fuel.
  for (const char* method : {"OnQuitButton", "OnQuitButton", "OnRestartButton"}) screen->CallAfter(0, method);
  ASSERT_TRUE(race.ReachFrontend());
  EXPECT_EQ(Player().MechanicTuningRacesRemaining, 2);
  EXPECT_EQ(FuelManager::Instance().GetFuel(), fuel);
}

TEST_F(Race, LeavesNoEmptyScreenToGoBackToWhenAnotherOpensOnTheWayOut) {
  race.Start(event);
  DriveFor(20);
  const Ref screens = VexaScreenManager::Instance();
  RaceController::Instance()->BackToFrontend();
  // Opened while the race is still on its way out, so two changes of screen overlap. Going back
  // from the workshop must then lead home.
  screens->PushScreen(ScreenID::GetMoreFuel);
  ASSERT_TRUE(race.ReachFrontend() && game.Reach(ScreenID::Workshop));
  game.CloseNotices();
  game.Press("Escape");
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::Home);
}

TEST_F(Race, ThatIsGivenUpLeavesNothingBehind) {
  Player().MechanicTuningRacesRemaining = 2;
  race.Start(event);
  DriveFor(20);
  ScreenshotCapture::LoadScreenGrabber();  // as for the photograph of a feature car's win
  iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent();
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  game.Tap("QuitButton");
  ASSERT_TRUE(race.ReachFrontend());
  EXPECT_FALSE(You().IsWinner);
  EXPECT_EQ(Player().MechanicTuningRacesRemaining, 1);
  game.Wait(3);
  EXPECT_EQ(Sound::CountPlaying("Ambience/Casino"), 0);
  // The same warning paused the race above. With no race to pause it must leave both the flag and
  // the time alone.
  iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent();
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  EXPECT_EQ(Time::Scale(), 1);

  race.Start(event);
  ASSERT_TRUE(race.DriveTo(end));
  EXPECT_FALSE(ScreenshotCapture::ScreenGrabberLoaded());
  // The race that was given up must not have been kept as a best time, so this first finished one
  // is it.
  EXPECT_EQ(RaceResultsTracker::Best->RaceTime, You().RaceTime);
}

TEST_F(Race, SwellsTowardsTheLineAgainAfterTheResult) {
  race.How = Driving::Badly;
  race.Start(event);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(PlayedResults(game).Restart());
  race.How = Driving::Well;
  // Starts listening only now, so the sounds of the first race aren't counted. The lost race must
  // not have used up the cue for the second.
  const SoundCapture sounds;
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_THAT(sounds.Posts(),
              testing::Contains(testing::HasSubstr("Play Atmosphere/TensionRelease")).Times(1));
}

// ---- Setting up

TEST_F(Race, ShowsWhileItLoadsWhichStripItIsOn) {
  const RaceEventData& open =
      RaceEventDatabase::Instance().EventData()->Tier1.RegulationRaceEvents.FirstGroup()->RaceEvents.front();
  std::set<bool> strips;  // it is drawn anew each time
  // Stops as soon as both strips have been seen, and gives up after 20 races.
  for (int races = 0; races < 20 && strips.size() < 2; ++races) {
    race.Start(open);
    const bool showsAirfield = World::Find("Airfield") != nullptr;
    // Exactly one of the two pictures may be there, and it must match the strip that is then
    // loaded.
    EXPECT_NE(World::Find("Bay") != nullptr, showsAirfield);
    ASSERT_TRUE(race.WaitFor(enter));
    EXPECT_NE(RaceEnvironmentSettings::Instance()->IsInTown, showsAirfield);
    strips.insert(showsAirfield);
    Leave();
  }
  EXPECT_EQ(strips.size(), 2u);
}

TEST_F(Race, ForABossCarLendsNitrousAndAllowsOneTry) {
  race.TakeCarLike(event, 0);
  UserManager::CurrentAccount()->SuperNitrous = 1;
  ASSERT_TRUE(BoostNitrous::HaveBoostNitrous());
  const auto own = Player().GetCurrentCarUpgradeSetup();
  race.Start(*BoostNitrous::GetChallengeRaceForTier(eCarTier::TIER_1));
  game.Step(3);
  game.Picture("Race-loading-small");
  DriveFor(1);
  EXPECT_TRUE(PlayedRace::Car().Engine.SuperNitrousAvailable);
  EXPECT_FALSE(PlayedRace::OpponentsCar().Engine.SuperNitrousAvailable);
  // The nitrous is fitted to the set-up made for the race only. The player's own, fetched before
  // the start, must still have none.
  EXPECT_EQ(RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup->StatusOf(eUpgradeType::NITROUS).levelFitted,
            1);
  EXPECT_EQ(own->StatusOf(eUpgradeType::NITROUS).levelFitted, 0);
  Pause();
  EXPECT_FALSE(IsOffered("RestartButton"));
  EXPECT_FALSE(IsOffered("QuitButton"));
}

TEST_F(Race, OfTheDayIsRunInTheLentCarWithItsUpgrades) {
  race.Start(
      RaceEventDatabase::Instance().EventData()->Tier1.DailyBattleEvents.FirstGroup()->RaceEvents.front());
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_EQ(RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup->StatusOf(eUpgradeType::TYRES).levelFitted,
            5);
  EXPECT_EQ(RaceResultsTracker::Them->PerformancePotential, You().PerformancePotential);
}

TEST_F(Race, PutsCarsOfAnyLengthNoseToNoseInTheCrewsColours) {
  event = RaceEventDatabase::Instance().EventData()->Tier2.CrewBattleEvents.FirstGroup()->RaceEvents.front();
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  // Position is the middle of the car, so the nose is half a length ahead: a car 4.4 m long at 0
  // reaches 2.2, and one of 5 m must stand at -0.3 to match.
  const auto nose = [](const RaceCompetitor& one) {
    return one.SceneObject->Position().z + one.CarVisuals->BodyBounds().Size().z / 2;
  };
  const Ref rival = CompetitorManager::Instance()->OtherCompetitor();
  // Makes sure the two lengths really differ, or equal noses would prove nothing.
  EXPECT_NE(rival->SceneObject->Position().z, 0);
  EXPECT_NEAR(nose(*rival), nose(*CompetitorManager::Instance()->LocalCompetitor()), 0.001f);
  // The event gives its colours from 0 to 255 and the car from 0 to 1.
  EXPECT_FLOAT_EQ(rival->CarVisuals->CurrentBaseColorPrimary().R * 255, static_cast<float>(event.AIColourR));
}

TEST_F(Race, DoesNotWaitForAModelThatIsMissing) {
  // Changes the shared database entry itself, so every later look-up of that car finds no model.
  const auto lose = [](const CarInfo* car) { const_cast<CarInfo*>(car)->ModelTemplateString = "Nowhere"; };
  const CarDatabase& cars = CarDatabase::Instance();
  event.AICar = CarDatabase::GetDefaultCarForTier(eCarTier::TIER_2);
  lose(cars.GetCar(event.AICar));
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(enter));
  EXPECT_EQ(RaceEventInfo::Instance().AICarGarageInstance->CarDBKey, cars.GetDefaultCar()->Key);
  Leave();

  // Now the car that stood in for the missing one is lost too. With nothing left to show, the race
  // must end by itself instead of waiting, and the error is announced beforehand so that it is
  // expected.
  lose(cars.GetDefaultCar());
  game.ExpectError("without its cars");
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::exit));
  EXPECT_TRUE(race.ReachFrontend());
}

TEST_F(Race, TakesAsMuchMemoryTheFiftiethTimeAsTheFifth) {
  if (Draw::IsRunning()) GTEST_SKIP() << "a graphics driver fills caches of its own";
  const auto memoryAfter = [&](int races) {
    while (races-- > 0) {
      race.Start(event);
      EXPECT_TRUE(race.DriveToResult());
      Leave();
      game.Wait(0.6f);
    }
    EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::Workshop);
    const struct mallinfo2 heap = mallinfo2();
    // Bytes in use on the heap plus those in blocks mapped separately, as large allocations are
    // kept apart from the rest.
    return static_cast<double>(heap.uordblks + heap.hblkhd);
  };
  // Beyond the reach of a new level, whose screen would be loaded on the way.
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().XPTotalAtEndOfLevel(150));
  int gold = 0;
  XPDatabase::Instance().LevelUpPlayerToXP(gold);
  // Few frames a second keep fifty races short.
  race.FramesASecond = 6;
  // The first five fill whatever is loaded once and kept. The 45 after them may then add 100,000
  // bytes together, about 2,200 a race, so even a small leak in each one shows.
  const double fifth = memoryAfter(5);
  EXPECT_NEAR(memoryAfter(45), fifth, 100'000);
}

}  // namespace

TEST(RaceShow, GoesFromRaceToRaceByItself) {
  PlayedGame game(Guidance::Followed);
  auto* show = new SceneObject("RaceShow");
  // The object has to survive the change of scene between races, or the show would end with the
  // first.
  show->KeepAcrossScenes();
  show->Add("RaceShow");
  for (int race = 0; race < 3; ++race) {
    // Waiting for the countdown and then for the end makes each pass a race of its own, since the
    // end state of the last one can't satisfy the first wait.
    ASSERT_TRUE(game.StepUntil([] { return PlayedRace::State() == RaceStateEnum::countdown; }, 3600)) << race;
    ASSERT_TRUE(game.StepUntil([] { return PlayedRace::State() == RaceStateEnum::end; }, 3600)) << race;
  }
}
