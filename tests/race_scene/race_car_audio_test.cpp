/*
 * Sets the numbers of a car's physics by hand, runs a frame and reads what the car's audio posted
 * in it. The fixture holds one CarPhysics that its cars share, so a test changes a car by writing
 * to that member. Asking for a post runs a frame itself, so two questions in a row look at two
 * successive frames. The last test needs no car and follows an AudioTrigger through its delay, a
 * pause and its end.
 */
#include "race_scene/race/race_car_audio.h"

#include <gmock/gmock.h>

#include "audio/audio_manager.h"
#include "cars/car_info.h"
#include "cars/physics/car_physics.h"
#include "content/sounds/engine_voice.h"
#include "engine/sound/sound_bus.h"
#include "race_scene/effects/audio_triggers.h"
#include "support/test_player.h"

namespace {

class RaceCarAudioTest : public testing::Test {
 protected:
  RaceCarAudioTest() { physics.Engine.RedLineRPM = 8000; }

  Ref<RaceCarAudio> AddCar(const std::string& engine, bool isHuman) {
    return RaceCarAudio::AddTo(new SceneObject("Car"), physics, engine, isHuman);
  }
  // Whether the next frame posts this on the player's car.
  bool Posts(const std::string& post) {
    const SoundCapture sounds;
    game.Step();
    return sounds.Contains(post + " on /Car/Human Engine");
  }

  // The number that the next frame posts on the player's car; 0 when it doesn't.
  float Posted(const std::string& start) {
    const SoundCapture sounds;
    game.Step();
    // The space after the start keeps a longer name from matching. Of "SetParameter Engines/V10
    // rpm 6000 on /Car/Human Engine" the rest is " 6000 on ...", where stof skips the blank and
    // stops at the next one: 6000.
    for (const std::string& post : sounds.Posts())
      if (post.starts_with(start + " ") && post.ends_with(" on /Car/Human Engine"))
        return std::stof(post.substr(start.size()));
    return 0;
  }

  TestPlayer game;
  CarPhysics physics;
};

// The player's Steam sounds as Dirty_V8, so the opponent who asks for Dirty_V8 gets 6LT_V8. The
// override, set only after these two, gives out Dirty_V8 although it's taken.
TEST_F(RaceCarAudioTest, NoTwoCarsOfARaceSoundAlikeUnlessThatIsForced) {
  EXPECT_EQ(AddCar("Steam", true)->audioEngine, "Dirty_V8");
  EXPECT_EQ(AddCar("Dirty_V8", false)->audioEngine, "6LT_V8");
  AudioManager::Instance()->AIEngineOverride = eAudioEngineOverride::_Dirty_V8_;
  EXPECT_EQ(AddCar("V12", false)->audioEngine, "Dirty_V8");
}

TEST_F(RaceCarAudioTest, EveryCarHasTheVoiceThatItNames) {
  for (const auto& car : CarDatabase::Instance().GetAllCars()) {
    EXPECT_EQ(RaceCarAudio::Find(car->Key, car->CarEngineSound, false)->audioEngine, car->CarEngineSound);
  }
}

TEST_F(RaceCarAudioTest, RevsReachTheTopOnlyTowardsTheLine) {
  AddCar("V10", true)->Reset();
  physics.Engine.CurrentRPM = 9000;
  physics.GearBox.CurrentGear = 4;
  // 9000 is beyond the red line of 8000, yet at the start the tone stops at 6000; 500 m on, the
  // same revs give 6750, an eighth more.
  EXPECT_EQ(Posted("SetParameter Engines/V10 rpm"), 6000);
  physics.DistanceTravelled = 500;
  EXPECT_NEAR(Posted("SetParameter Engines/V10 rpm"), 6750, 1);
  AudioManager::Instance()->HumanEngineMute = true;
  EXPECT_TRUE(Posts("SetVolume Engines/V10 0"));
  // Posted gives 0 for a post of 0 and for none, so this holds too if a muted engine gets no revs
  // at all.
  EXPECT_EQ(Posted("SetParameter Engines/V10 rpm"), 0);
}

TEST_F(RaceCarAudioTest, TyresSquealOnceInARace) {
  const Ref car = AddCar("V10", true);
  // The second round shows that Reset allows the squeal again; without a Reset the second spin of
  // a round stays silent.
  for (int race = 0; race < 2; ++race) {
    car->Reset();
    physics.Wheels.WheelSpin = 0.5f;
    EXPECT_TRUE(Posts("SetVolume CarEffects/Tyres 1"));
    physics.Wheels.WheelSpin = 0;
    EXPECT_TRUE(Posts("SetVolume CarEffects/Tyres 0"));
    physics.Wheels.WheelSpin = 0.5f;
    EXPECT_FALSE(Posts("SetVolume CarEffects/Tyres 1"));
  }
}

TEST_F(RaceCarAudioTest, ACarThatBogsDownLosesItsRevsAndNeverSqueals) {
  AddCar("V10", true)->Reset();
  physics.GearBox.Initialise();
  physics.OptimalLaunchRPM = 5000;
  physics.GearBox.CurrentGear = 1;
  physics.Engine.HasLaunched = true;
  // Launched at 3000 where 5000 would be best. The test leaves CurrentRPM there and moves only the
  // milestone timer, so the fall of more than 30 percent has to come from that.
  physics.Engine.LaunchRPM = physics.Engine.CurrentRPM = 3000;
  physics.Wheels.WheelSpin = 0.5f;
  EXPECT_FALSE(Posts("SetVolume CarEffects/Tyres 1"));
  const float atLaunch = Posted("SetParameter Engines/V10 rpm");
  physics.SpeedMileStoneTimer.Begin();
  for (int step = 0; step < 15; ++step) physics.SpeedMileStoneTimer.OrderedUpdate();
  EXPECT_LT(Posted("SetParameter Engines/V10 rpm"), atLaunch * 0.7f);
}

TEST_F(RaceCarAudioTest, ATurboSighsInAShiftAndNotAtTheLaunch) {
  const Ref car = AddCar("V10", true);
  car->Turbo = 0.5f;
  car->Reset();
  // The first step up in gear is the launch and must give 0, the second is a shift and gives the
  // car's Turbo.
  for (const float sigh : {0.0f, 0.5f}) {
    ++physics.GearBox.CurrentGear;
    EXPECT_EQ(Posted("SetParameter CarEffects/GearChange Turbo"), sigh);
  }
}

TEST_F(RaceCarAudioTest, EnginesHoldBackBeforeTheStartAndOnTheWay) {
  AddCar("V10", true)->Reset();
  const auto volume = [&](int gear, float metres) {
    physics.GearBox.CurrentGear = gear;
    physics.DistanceTravelled = metres;
    return Posted("SetVolume Engines/V10");
  };
  // Declarators are evaluated from left to right, so the four frames run in the order of a race;
  // as arguments of one call they could run in any order.
  const float waiting = volume(0, 0), launch = volume(1, 1), onTheWay = volume(3, 200), line = volume(4, 400);
  EXPECT_LT(waiting, launch * 0.8f);
  EXPECT_LT(onTheWay, launch * 0.8f);
  EXPECT_GT(line, launch);
}

// What he hears tells him when to shift.
TEST_F(RaceCarAudioTest, TheToneStaysWithTheRevCounterHoweverFarTheBodyLeansBack) {
  AddCar("V10", true)->Reset();
  physics.Engine.CurrentRPM = 4000;
  physics.GearBox.CurrentGear = 1;
  physics.LongitudinalRollAmount = -1.5f;
  game.Step(60);  // what a shift does to it is over
  EXPECT_NEAR(Posted("SetParameter Engines/V10 rpm"), EngineVoice::kRedline / 2, 1);
  // 2 to the power of 0.25 / 12 is about 1.0145, hence the tolerance.
  EXPECT_NEAR(Posted("SetPitch Engines/V10"), 1, 0.015f);  // a quarter of a semitone
}

TEST_F(RaceCarAudioTest, AtTheLineTheOwnEnginePassesAndNothingOfItStays) {
  const Ref car = AddCar("V10", true);
  const auto passes = [] { return Sound::CountPlaying(AudioEvent::CarEffects_EndRaceEngineZoom); };
  const SoundBus& engines = *Sound::Bus("Audio_SFXAudio_Engines");
  car->Reset();
  RaceCarAudio::PassLine({});
  game.Step(30);
  EXPECT_EQ(passes(), 1);
  EXPECT_EQ(engines.Fade(), 0);
  // The end of a pause must put the bus back to the silence it had behind the line, not to full
  // volume.
  RaceCarAudio::QuietForPause();
  RaceCarAudio::UnquietAfterPause();
  game.Step();
  EXPECT_EQ(engines.Fade(), 0) << "the engine is heard twice";
  EXPECT_EQ(Sound::Bus("Audio_SFXAudio_Finish")->Fade(), 1);

  car->Reset();  // for a restart
  RaceCarAudio::FadeUpBeforeRace();
  game.Step(70);
  EXPECT_EQ(passes(), 0);
  RaceCarAudio::UnquietAfterPause();
  game.Step();
  EXPECT_EQ(engines.Fade(), 1);
}

TEST_F(RaceCarAudioTest, AnOpponentWhoChangesDownBehindTheLineIsHeardAsHeWasOnIt) {
  AddCar("V10", false)->Reset();
  RaceCarAudio::PassLine({});
  const auto passing = [&](int gear, float rpm) {
    physics.GearBox.CurrentGear = gear;
    physics.Engine.CurrentRPM = rpm;
    const SoundCapture sounds;
    game.Step();
    std::vector<std::string> posts = sounds.Posts();
    std::erase_if(posts, [](const std::string& post) {
      return !post.starts_with("SetParameter CarEffects/EndRaceEngineZoom");
    });
    return posts;
  };
  passing(5, 6000);
  game.Step(30);
  const std::vector<std::string> onLine = passing(5, 6000);
  EXPECT_EQ(onLine.size(), 2);
  // The posts are compared as text, so neither the lower gear nor the higher revs may change a
  // digit of them.
  EXPECT_EQ(passing(4, 7500), onLine);
  EXPECT_EQ(passing(1, 30000), onLine);
}

TEST(AudioTrigger, PlaysAndWaitsInTurnAndWakesItsSource) {
  TestGame game;
  auto *sparks = new SceneObject("Sparks"), *object = new SceneObject("Trigger");
  // Asleep while its fields are set, because PlayOnEnable acts as the object wakes.
  object->SetActive(false);
  AudioTrigger* trigger = object->Add<AudioTrigger>();
  trigger->TesselEventName = "Garage/Welder";
  trigger->SourceObjectName = "Sparks";
  trigger->WakeSourceObject = trigger->PlayOnEnable = true;
  trigger->MinDelay = trigger->MaxDelay = trigger->Length = 1;
  object->SetActive(true);
  const SoundCapture sounds;
  // At 60 frames a second the delay of 1 s ends between frames 55 and 65. The sound then has most
  // of its own second left; the 200 frames of the pause mustn't count, and 60 more bring the Stop.
  game.Step(55);
  EXPECT_FALSE(sparks->IsActive());
  game.Step(10);
  EXPECT_TRUE(sparks->IsActive());
  trigger->Pause();
  game.Step(200);
  trigger->Unpause();
  game.Step(60);
  EXPECT_THAT(sounds.Posts(),
              testing::ElementsAre("Play Garage/Welder on /Sparks", "Pause Garage/Welder on /Sparks",
                                   "Unpause Garage/Welder on /Sparks", "Stop Garage/Welder on /Sparks"));
}

}  // namespace
