// How a race is seen and heard.
#include <thread>

#include "audio/audio_manager.h"
#include "cars/physics/car_physics.h"
#include "engine/base/file.h"
#include "engine/draw/camera.h"
#include "engine/draw/particles.h"
#include "engine/draw/renderer.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "engine/sound/sound_bus.h"
#include "engine/sound/speakers.h"
#include "engine/sound/wave.h"
#include "race/race_event_data.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/race_camera_finish_line.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/messages/race_top_messaging.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "sound_picture/sound_picture.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "visuals/effects/tyre_smoke_manager.h"

namespace {

RaceCompetitor& Player() {
  return *CompetitorManager::Instance()->LocalCompetitor();
}
RaceCompetitor& Opponent() {
  return *CompetitorManager::Instance()->OtherCompetitor();
}
ShotSequence& Sequence() {
  return *SequenceManager::Instance()->ActiveSequence();
}

// In the picture, and above the HUD.
bool IsInSight(const RaceCompetitor& car) {
  // A point 0.6 above the car's origin stands for the car. z is its depth before the camera: a
  // point behind it can project into the rectangle too, so that has to be ruled out.
  const Vector3 place = Camera::Main()->WorldToView(car.SceneObject->Position() + Vector3(0, 0.6f, 0));
  return place.z > 0 && Rect{0.02f, 0.3f, 0.96f, 0.62f}.Contains(place);
}

// Gives each test its own game and race. StartRace takes a fitting car and leaves the race in its
// enter state, from which a test drives on. GoogleTest's ASSERT macros return from the function
// they stand in, so the helpers that use them return void.
class RaceFilm : public testing::Test {
 protected:
  void StartRace() { StartRace(race.FirstLadderRace()); }
  void StartRace(const RaceEventData& event) {
    race.TakeCarLike(event);
    race.Start(event);
    ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  }
  void DriveLeadingByFor(float gap, double seconds) {
    const double until = Time::Now() + seconds;
    ASSERT_TRUE(race.DriveLeadingBy(gap, [&] { return Time::Now() > until; }));
  }
  // A lead of 1 makes the finish close enough for slow motion. It returns while the race still
  // runs slowly, so the caller can look at the slow part or break it off.
  void DriveIntoSlowMotion() {
    StartRace();
    ASSERT_TRUE(race.DriveLeadingBy(1, [] { return Time::Scale() < 0.2f; }));
    ASSERT_LT(AudioManager::SFX().Pitch(), 0.5f);
  }
  // Compared exactly: the values have to be put back, not merely come near. A fixed step of 0.02
  // is 50 steps a second.
  static void ExpectNormalSpeed() {
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_EQ(Time::FixedDelta(), 0.02f);
    EXPECT_EQ(AudioManager::SFX().Pitch(), 1);
    EXPECT_EQ(AudioManager::SFX().Volume(), 1);
  }
  void Record(const std::string& variant, const std::function<void()>& start);

  // Declared before the race, which is built from it and, by the reverse order of C++, is
  // destroyed before it.
  PlayedGame game;
  PlayedRace race{game};
};

TEST_F(RaceFilm, TheIntroNamesBothDriversAndTheGridOnlyThePlayer) {
  StartRace();
  game.Wait(1);
  // The first shot shows no names, and the three after it show both. That first picture is taken
  // without stepping on, the others 40 frames into their shot.
  for (int shot = 0; shot < 4; ++shot) {
    ASSERT_TRUE(game.StepUntil([&] { return Sequence().CurrentShot == shot; }));
    EXPECT_EQ(IsShown("CarInfo1"), shot > 0);
    EXPECT_EQ(IsShown("CarInfo2"), shot > 0);
    game.Step(shot > 0 ? 40 : 0);
    game.Picture(Format("Race-intro-{0}", shot + 1));
  }
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  game.Wait(1.5f);
  EXPECT_TRUE(IsShown("CarInfo1"));
  EXPECT_FALSE(IsShown("CarInfo2"));
  game.Picture("Race-grid-name");
  game.Wait(2);
  EXPECT_FALSE(IsShown("CarInfo1"));
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().DistanceTravelled > 398; }));
  EXPECT_FALSE(IsShown("CarInfo1")) << "in the shots of the finish";
}

TEST_F(RaceFilm, EveryShotOfTheLongIntroLooksAtTheCars) {
  StartRace();
  for (const Ref<BaseShot>& shot : Sequence().shots) {
    CameraState view;
    // Each shot is run by hand on a blank camera state. Its view has to point towards the origin:
    // the dot product of two unit vectors is the cosine of the angle between them, and 0.7 allows
    // about 46 degrees.
    shot->Activate();
    shot->OnUpdate(view);
    EXPECT_GT(glm::dot(view.rotation * Vector3(0, 0, 1), glm::normalize(-view.position)), 0.7f)
        << shot->Path();
  }
  Sequence().NumRandomShots = 0;
  SequenceManager::Instance()->PlaySequence("PreLights");
  for (int shot = 0; shot < 5; ++shot) {
    ASSERT_TRUE(game.StepUntil([&] { return Sequence().CurrentShot == shot; }));
    game.Wait(1);
    game.Picture(Format("Race-intro-long-{0}", shot + 1));
  }
}

TEST_F(RaceFilm, BothCarsStayInSightWhoeverLeads) {
  StartRace();
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().SpeedMileStoneTimer.CurrentTime() > 0.9f; }));
  game.Picture("Race-away");
  // The predicate checks the view each time it is asked on the way to 50 metres. It has to return
  // a bool, which rules out ASSERT in it, so EXPECT reports the failures.
  ASSERT_TRUE(race.DriveLeadingBy(0, [] {
    EXPECT_TRUE(IsInSight(Player())) << "at " << PlayedRace::Car().DistanceTravelled;
    return PlayedRace::Car().DistanceTravelled > 50;
  }));
  for (const int gap : {-25, -10, -5, -2, 0, 3, 7, 13}) {
    DriveLeadingByFor(static_cast<float>(gap), 0.3);
    EXPECT_TRUE(IsInSight(Player())) << gap;
    EXPECT_TRUE(IsInSight(Opponent())) << gap;
    game.Picture(Format("Race-gap{0}", gap));
  }
  ASSERT_TRUE(race.DriveLeadingBy(3.5f, [] { return PlayedRace::Car().DistanceTravelled > 360; }));
  game.Picture("Race-finish");
  // A lead of 3.5 isn't a close race, while the lead of 1 in DriveIntoSlowMotion is.
  EXPECT_FALSE(RaceCameraFinishLine::closeRace);
}

TEST_F(RaceFilm, WhatStandsBesideTheStripIsHeardAsThePlayerPassesIt) {
  StartRace();
  const SoundCapture sounds;
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().DistanceTravelled > 60; }));
  // The part after the last slash is kept: a post of "Play Swoosh/Passed25" gives "Passed25". The
  // drive ends at 60 metres, so the list must hold two names, in the order they were passed.
  std::vector<std::string> passed;
  for (const std::string& post : sounds.Posts())
    if (post.starts_with("Play Swoosh/")) passed.push_back(post.substr(post.rfind('/') + 1));
  EXPECT_EQ(passed, (std::vector<std::string>{"Passed25", "Passed50"}));
}

TEST_F(RaceFilm, ARunWithOneCarNamesOnlyThePlayer) {
  // Static, so that it outlives the test body, since the fixture's race and game are torn down
  // after that. The car is taken while the event still names its opponent, which is cleared next.
  static RaceEventData alone = race.FirstLadderRace();
  race.TakeCarLike(alone);
  alone.AICar.clear();
  race.Start(alone);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  game.Wait(1.5f);
  game.Picture("Race-intro-alone");
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  EXPECT_TRUE(IsShown("CarInfo1"));
  EXPECT_FALSE(IsShown("CarInfo2"));
  ASSERT_TRUE(race.DriveUntil([] { return Sequence().CurrentShot == 1; }));
  // The second shot is due 80 metres before the line, at 402.3 - 80 = 322.3, give or take 3.
  EXPECT_NEAR(PlayedRace::Car().DistanceTravelled, 402.3f - 80, 3);
}

TEST_F(RaceFilm, TheViewFallsBackUnderNitrousAndPunchesInAtAShift) {
  StartRace();
  const auto lag = [] { return Player().SceneObject->Position().z - Camera::Main()->Owner()->Position().z; };
  float underNitrous = 0;
  // Keeps the greatest lag seen under nitrous and stops once it has run out. HasUsedNitrous is
  // needed as well, or the drive would stop before the nitrous was ever used.
  ASSERT_TRUE(race.DriveLeadingBy(0, [&] {
    const CarPhysics& car = PlayedRace::Car();
    if (car.IsUsingNitrous) underNitrous = std::max(underNitrous, lag());
    return car.HasUsedNitrous && !car.IsUsingNitrous;
  }));
  // The gear is captured when the lambda is made, after the nitrous drive, so this stops at the
  // next shift up. The lag then must be more than 0.5 shorter than it was under nitrous.
  ASSERT_TRUE(race.DriveLeadingBy(0, [gear = PlayedRace::Car().GearBox.CurrentGear] {
    return PlayedRace::Car().GearBox.CurrentGear > gear;
  }));
  EXPECT_GT(underNitrous, lag() + 0.5f);

  // Read at the shift itself. A tenth of a second later the view has to be over 5 percent
  // narrower, say below 57 from 60, and 0.7 seconds after that within 1.5 of where it was.
  const float before = Camera::Main()->FieldOfView;
  DriveLeadingByFor(0, 0.1);
  EXPECT_LT(Camera::Main()->FieldOfView, before * 0.95f);
  DriveLeadingByFor(0, 0.7);
  EXPECT_NEAR(Camera::Main()->FieldOfView, before, 1.5f);
}

TEST_F(RaceFilm, SpeedIsSeen) {
  race.TakeCarLike(race.LastLadderRace(), 0);
  race.Start(race.LastLadderRace());
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  std::vector<int> streaks;
  for (const int mph : {70, 140}) {
    ASSERT_TRUE(race.DriveLeadingBy(1, [&] { return PlayedRace::Car().SpeedMPH() >= mph; }));
    for (int i = 1; i <= 4; ++i) {
      DriveLeadingByFor(1, 0.05);
      game.Picture(Format("Race-{0}mph-{1}", mph, i));
    }
    streaks.push_back(RaceHUDManager::Instance()->WindLines->Get<ParticleSystem>()->Count());
  }
  EXPECT_GT(streaks[1], 3 * streaks[0]);
}

TEST_F(RaceFilm, AHalfMileIsFilmedAtItsOwnLine) {
  ASSERT_TRUE(race.LastLadderRace().IsHalfMile);
  StartRace(race.LastLadderRace());
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().IsUsingNitrous; }));
  // One and a half seconds in tenths, with the player in sight after each, and a picture at every
  // third: 3, 6, 9, 12 and 15 give pictures 1 to 5.
  for (int tenths = 1; tenths <= 15; ++tenths) {
    DriveLeadingByFor(-3, 0.1);
    EXPECT_TRUE(IsInSight(Player())) << "while the camera catches up";
    if (tenths % 3 == 0) game.Picture(Format("Race-away-fast-{0}", tenths / 3));
  }
  DriveLeadingByFor(5, 5);
  game.Picture("Race-fast");
  ASSERT_TRUE(race.DriveLeadingBy(0.5f, [] { return PlayedRace::Car().DistanceTravelled > 804; }));
  EXPECT_TRUE(IsInSight(Player()));
  EXPECT_LT(Time::Scale(), 0.1f);
  game.Picture("Race-close-finish-fast");
}

TEST_F(RaceFilm, TheFlagHoldsForItsDelayAndThenGoes) {
  StartRace();
  QuibsFlag& flag = *QuibsFlag::Instance();
  const auto opacity = [&] {
    return flag.Owner()->GetBelow<Renderer>()->OwnMaterial()->GetColour("_Tint").A;
  };
  flag.FadeIn(0.5f, 0);
  EXPECT_EQ(opacity(), 0);
  // A step is a sixtieth of a second. 32 steps are 0.53 seconds and finish the fade of 0.5. 29
  // more are 0.48, still inside the delay of 0.5, so the flag is opaque; 17 on top make 0.77, past
  // the 0.75 of delay and fade together.
  game.Step(32);
  flag.FadeOut(0.25f, 0.5f);
  game.Step(29);
  EXPECT_EQ(opacity(), 1);
  game.Step(17);
  EXPECT_FALSE(flag.IsActive());
}

TEST_F(RaceFilm, ACloseFinishIsSlowAndSmooth) {
  DriveIntoSlowMotion();
  EXPECT_TRUE(RaceCameraFinishLine::closeRace);
  float last = Player().SceneObject->Position().z;
  int frames = 0;
  for (; PlayedRace::State() == RaceStateEnum::race; ++frames) {
    // Metres a frame should bring at this time scale: 50 m/s at a scale of 0.1 gives 50 * 0.1 /
    // 60, or 0.083, with 15 percent allowed either way. On frame 45 the picture takes the place of
    // the step, so it has to move the game on by one frame too.
    const float expected = PlayedRace::Car().SpeedMS * Time::Scale() / 60;
    frames == 45 ? game.Picture("Race-close-finish") : game.Step();
    const float now = Player().SceneObject->Position().z;
    EXPECT_NEAR(now - std::exchange(last, now), expected, expected * 0.15f) << frames;
  }
  EXPECT_GT(frames, 45);
  ASSERT_TRUE(game.StepUntil([] { return QuibsFlag::Instance()->WinParticlesEnabled; }));
  game.Wait(1.4f);
  game.Picture("Race-flag");
  ASSERT_TRUE(race.DriveToResult());
  ExpectNormalSpeed();
  game.Wait(1);
  game.Picture("Race-backdrop");
}

TEST_F(RaceFilm, NobodyTellsADriverToShiftWhoIsThrough) {
  DriveIntoSlowMotion();
  ASSERT_TRUE(race.DriveLeadingBy(1, [] { return RaceController::Instance()->HasHumanTimeBeenSet(); }));
  const RaceHUDController& hud = *RaceHUDController::Instance();
  const std::string before = hud.hudRaceGearMessage->Text() + hud.hudRaceGearMessageLower->Text();
  for (const RPMRegion region : {RPMRegion::Ready, RPMRegion::Now, RPMRegion::Late})
    Player().CarPhysics->GearChangeLogic.FireEnterRPMRegionEvent(region, true);
  EXPECT_EQ(hud.hudRaceGearMessage->Text() + hud.hudRaceGearMessageLower->Text(), before);
  EXPECT_EQ(WatchedRace::State(), RaceStateEnum::end) << "nor is there a hint";
  game.Step(30);
  EXPECT_LT(Time::Scale(), 0.2f);
  EXPECT_FALSE(Rect({0, 0, 1, 1})
                   .Contains(GUICamera::Instance()->Get<Camera>()->WorldToView(
                       hud.hudGearLightsDisplay2->Owner()->Position())))
      << "the lights have left the slow picture";
}

TEST_F(RaceFilm, SlowMotionGoesOnAfterAPauseAndEndsWithARestart) {
  DriveIntoSlowMotion();
  const SoundBus& engines = *Sound::Bus("Audio_SFXAudio_Engines");
  // Noted before the pause, to show that the engines' fade survives it: it may have gone further
  // down but not back up.
  const float faded = engines.Fade();
  EXPECT_LT(faded, 1);
  PauseGame::Pause(false);
  game.Step(5);
  EXPECT_EQ(Time::Scale(), 0);
  EXPECT_EQ(AudioManager::SFX().Pitch(), 1);
  EXPECT_EQ(engines.HeardVolume(), 0);
  PauseGame::UnPause();
  game.Step();
  EXPECT_LT(Time::Scale(), 0.2f);
  EXPECT_LE(engines.Fade(), faded) << "the engines make room for the car at the line";
  RaceController::Instance()->ResetRace();
  game.Step(2);
  EXPECT_EQ(Sound::CountPlaying(AudioEvent::CarEffects_EndRaceEngineZoom), 0);
  ExpectNormalSpeed();
}

TEST_F(RaceFilm, NeitherSlowMotionNorTheStripsSoundOutlastsTheRace) {
  DriveIntoSlowMotion();
  RaceController::Instance()->BackToFrontend();
  ASSERT_TRUE(race.ReachFrontend());
  ExpectNormalSpeed();
  game.Wait(3.5f);
  EXPECT_EQ(Sound::CountPlaying(AudioEvent::Ambience_Casino), 0);
  EXPECT_EQ(Sound::CountPlaying(AudioEvent::CarEffects_EndRaceEngineZoom), 0);
  EXPECT_EQ(Sound::Bus("Audio_SFXAudio_Ambience")->HeardVolume(), 1) << "the garage's welder plays there";
}

// Too many revs spin the wheels, and too few let the engine bog down.
TEST(RaceFilmInSoftware, OnlySpinningWheelsSmoke) {
  PlayedGame game(AppOptions{.Headless = true, .Quality = "low"});
  PlayedRace race(game);
  const RaceEventData& event = race.FirstLadderRace();
  race.TakeCarLike(event);
  race.Start(event);
  // The first round holds the throttle through the lights, the second lets go of the key that the
  // first left down. Each ends with a restart from the pause screen, so one race serves both.
  for (const auto& [throttle, start] : {std::pair("down", "wheelspin"), std::pair("up", "slow-start")}) {
    ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
    game.Play(Format("key {0} UpArrow", throttle));
    ASSERT_TRUE(race.WaitFor(RaceStateEnum::race));
    game.Wait(0.4f);
    for (int i = 1; i <= 4; ++i) {
      const bool smokes = TyreSmokeManager::Instance()->SmokePlaneMaterial->GetFloat("_BlendMultiplier") > 0;
      EXPECT_EQ(smokes, throttle == std::string("down"));
      game.Picture(Format("Race-{0}-{1}", start, i));
      game.Wait(0.25f);
    }
    game.Play("key Escape");
    ASSERT_TRUE(game.Reach(ScreenID::Pause));
    game.Tap("RestartButton");
  }
}

// Stores all that is heard beside the pictures, and a picture of it.
void RaceFilm::Record(const std::string& variant, const std::function<void()>& start) {
  // Without a folder in the environment, or without a recorder, GTEST_SKIP returns before start is
  // called, so no race is driven.
  const char* folder = std::getenv("VEXA_PICTURES");
  Speakers* recorder = folder ? RecordGameSound() : nullptr;
  if (!recorder) GTEST_SKIP() << "no recording is asked for";
  Wave wave{{.Channels = 2, .Rate = Speakers::kRate}, {}};
  std::string revs = "seconds rpm gear lean\n";
  const Callback<> record(nullptr, [&] {
    // One frame of stereo sound. At a rate of 48000 that would be 1600 values, 800 for each
    // channel.
    std::array<int16_t, 2 * Speakers::kRate / 60> samples;
    // Rendered on each frame, even those that are then dropped, so that the recorder keeps step
    // with the game and the wave begins with the race.
    recorder->Render(samples);
    if (PlayedRace::State() < RaceStateEnum::enter) return;
    wave.Samples.insert(wave.Samples.end(), samples.begin(), samples.end());
    wave.Frames += static_cast<int>(samples.size() / 2);
    const CarPhysics& car = PlayedRace::Car();
    revs += Format("{0} {1} {2} {3}\n", wave.Seconds(), car.Engine.CurrentRPM, car.GearBox.CurrentGear,
                   car.LongitudinalRollAmount);
  });
  Frame::Ended.Add(record);
  start();
  // Frames come faster here than waves are loaded.
  for (const char* group :
       {"Engines/", "Music/", "HUD/", "CarEffects/", "Ambience/", "Atmosphere/", "Swoosh/", "Airfield/"})
    while (!Sound::Prepare(group)) std::this_thread::yield();
  ASSERT_TRUE(race.DriveToResult());
  game.Wait(3);
  // The callback holds references to this function's locals, so it must be gone before they are.
  Frame::Ended.Remove(record);
  WriteFile(Format("{0}/Race{1}.wav", folder, variant), WriteWave(wave));
  WriteFile(Format("{0}/Race-sound{1}.png", folder, variant), DrawSound(wave).ToPng());
  WriteFile(Format("{0}/Race{1}-revs.txt", folder, variant), revs);
}

TEST_F(RaceFilm, RecordingOfASlowRace) {
  Record("", [&] { StartRace(); });
}

TEST_F(RaceFilm, RecordingOfAFastRace) {
  Record("-fast", [&] { StartRace(race.LastLadderRace()); });
}

TEST_F(RaceFilm, RecordingOfTheAirfield) {
  SceneLoadManager::RaceToShow = "RaceMultiHigh";
  Record("-airfield", [&] { StartRace(); });
}

TEST_F(RaceFilm, RecordingOfAFastRaceOnTheAirfield) {
  SceneLoadManager::RaceToShow = "RaceMultiHigh";
  Record("-airfield-fast", [&] { StartRace(race.LastLadderRace()); });
}

}  // namespace
