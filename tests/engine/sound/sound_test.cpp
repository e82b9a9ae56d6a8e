/*
 * Checks sound events in two ways. SoundTest uses the static Sound calls and Frame::Run and counts
 * what is playing; RecordedSoundTest runs a SoundEngine of its own on recording speakers and
 * measures the samples it mixes. Both share a temporary folder of waves with constant levels, so
 * the loudest sample tells which wave is heard and how strongly. In the recorded tests, posts are
 * followed by Hear(), which updates the engine and then renders the same stretch of time; often
 * one stretch is passed over, so that the next shows the settled level.
 */
#include "engine/sound/sound.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "engine/base/file.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scene_object.h"
#include "engine/sound/audio_listener.h"
#include "engine/sound/sound_bus.h"
#include "engine/sound/sound_engine.h"
#include "engine/sound/speakers.h"
#include "engine/sound/wave.h"
#include "engine/sound/wave_stream.h"

namespace {

constexpr int kSilence = 1;  // the mixer's dither

// Built content with two waves: "Tone" takes a second, "Beep" 0.1 s. Both stand at one level, so that a piece
// of the mix shows by its height what is heard.
class SoundTest : public testing::Test {
 protected:
  void SetUp() override {
    mFolder = testing::TempDir() + "/sound_test_" + std::to_string(getpid());
    Content::SetFolder(mFolder);
    WriteLevel("Tone", 8000, 1.0f);
    WriteLevel("Beep", 4000, 0.1f);
    // Engines/Six crosses from one wave to the other with rpm: at 1000 Tone has volume 1 and Beep
    // 0, at 2000 the reverse. Music/Main takes its switch from Music/Intro, which has no waves,
    // and the value Won picks Beep as lead-in.
    ASSERT_TRUE(WriteFile(mFolder + "/sounds/events.json", R"({
      "HUD/Beep": { "Bus": "Audio_SFX_HUD", "Waves": ["Beep"], "Voices": 2 },
      "Engines/Six": { "Bus": "Audio_SFX_Engines", "Loop": true, "Parameters": { "rpm": 1000 }, "Layers": [
        { "Waves": ["Tone"], "Follow": [{ "Parameter": "rpm", "Volume": [[1000, 1], [2000, 0]] }] },
        { "Waves": ["Beep"], "Follow": [{ "Parameter": "rpm", "Volume": [[1000, 0], [2000, 1]] }] } ] },
      "Music/Intro": {},
      "Music/Main": { "Bus": "Audio_Music", "Loop": true, "Waves": ["Tone"], "Switch": "Music/Intro",
        "LeadIns": { "Won": "Beep" } } })"));
  }
  void TearDown() override { std::filesystem::remove_all(mFolder); }

  void WriteLevel(const std::string& name, int16_t level, float seconds) const {
    Wave wave;
    wave.Samples.assign(static_cast<size_t>(seconds * static_cast<float>(wave.Rate)), level);
    ASSERT_TRUE(WriteFile(mFolder + "/sounds/" + name + ".wav", WriteWave(wave)));
  }

  static void RunFrames(int count) {
    for (int i = 0; i < count; ++i) Frame::Run(0.05);
  }

  std::string mFolder;
};

// The real mixer, whose sound is looked at in place of being heard.
class RecordedSoundTest : public SoundTest {
 protected:
  void SetUp() override {
    SoundTest::SetUp();
    std::unique_ptr<Speakers> speakers = Speakers::OpenRecorder();
    ASSERT_TRUE(speakers);
    // Kept before the move gives the speakers to the engine. The pointer is good as long as the
    // engine keeps them, so a test that calls MoveTo must set it anew.
    mSpeakers = speakers.get();
    mEngine = std::make_unique<SoundEngine>(std::move(speakers));
    std::map<std::string, SoundEvent> events;
    ReadAs(ReadJson(*Content::Read("sounds/events.json")), events);
    mEngine->AddEvents(std::move(events));
    // Prepare is asked again until it says that the waves are ready. Engines/Six uses both Tone
    // and Beep, so this wait covers the two waves of the folder.
    if (mLoadsAhead)
      while (!mEngine->Prepare("Engines/")) std::this_thread::yield();
  }

  bool Post(std::string_view event, SoundAction action, float number = 0, std::string_view text = {}) {
    return mEngine->Post(event, action, number, text, nullptr);
  }
  // One frame, and the mix of its time.
  std::vector<int16_t> Hear(float seconds = 0.05f) {
    // The update comes before the rendering, so that what was posted belongs to this mix. The
    // buffer holds two channels in turn, hence the factor of 2: samples i and i - 2 belong to the
    // same side.
    mEngine->Update(seconds, seconds);
    std::vector<int16_t> samples(2 * static_cast<size_t>(seconds * Speakers::kRate));
    mSpeakers->Render(samples);
    return samples;
  }
  static int Loudest(const std::vector<int16_t>& samples) {
    int loudest = 0;
    for (const int16_t sample : samples) loudest = std::max(loudest, std::abs(int{sample}));
    return loudest;
  }

  bool mLoadsAhead = true;
  Speakers* mSpeakers = nullptr;
  std::unique_ptr<SoundEngine> mEngine;
};

class UnpreparedSoundTest : public RecordedSoundTest {
 protected:
  UnpreparedSoundTest() { mLoadsAhead = false; }
};

}  // namespace

TEST_F(SoundTest, SoundsTakeTheirTimeInSilence) {
  EXPECT_TRUE(Sound::Play("HUD/Beep"));
  EXPECT_TRUE(Sound::Play("Engines/Six"));
  EXPECT_FALSE(Sound::Play("HUD/Boop"));
  // After 0.05 s the Beep of 0.1 s is still playing; four more frames make 0.25 s, and only the
  // loop is left.
  RunFrames(1);
  EXPECT_EQ(Sound::CountPlaying("HUD/Beep"), 1);
  EXPECT_EQ(Sound::CountPlaying(), 2);
  RunFrames(4);
  EXPECT_EQ(Sound::CountPlaying("HUD/Beep"), 0);
  EXPECT_EQ(Sound::CountPlaying("Engines/Six"), 1);

  Sound::Pause("Engines/Six");
  RunFrames(40);
  EXPECT_EQ(Sound::CountPlaying("Engines/Six"), 1);
  Sound::Play("Engines/Six");  // anew: there is one loop in one place
  EXPECT_EQ(Sound::CountPlaying("Engines/Six"), 1);
  Sound::Stop("Engines/Six");
  RunFrames(4);
  EXPECT_EQ(Sound::CountPlaying(), 0);
}

TEST_F(SoundTest, TheOldestGoesWhenTooManyOfAnEventPlay) {
  for (int i = 0; i < 5; ++i) Sound::Play("HUD/Beep");
  EXPECT_EQ(Sound::CountPlaying("HUD/Beep"), 2);
}

TEST_F(SoundTest, SoundsGoWithTheirObject) {
  auto* car = new SceneObject("Car");
  auto* other = new SceneObject("Other");
  Sound::Play("Engines/Six", car);
  Sound::Play("Engines/Six", other);
  // The same loop now plays in three places: on car, on other and on no object. One is stopped and
  // one goes with its car, so the last is left.
  Sound::Play("Engines/Six");
  RunFrames(1);
  EXPECT_EQ(Sound::CountPlaying("Engines/Six"), 3);
  Sound::Stop("Engines/Six", other);
  DestroyNow(car);
  RunFrames(3);
  EXPECT_EQ(Sound::CountPlaying("Engines/Six"), 1);
}

TEST_F(SoundTest, PostsCanBeCaptured) {
  auto* car = new SceneObject("Car");
  SoundCapture capture;
  Sound::Play("HUD/Unknown");
  Sound::Post("Engines/Six", SoundAction::SetVolume, 0.5f, car);
  Sound::Post("Music/Intro", SoundAction::SetSwitch, std::string("Won"));
  Sound::SetParameter("Engines/Six", "rpm", 1500, car);
  EXPECT_EQ(capture.Posts(), (std::vector<std::string>{
                                 "Play HUD/Unknown", "SetVolume Engines/Six 0.5 on /Car",
                                 "SetSwitch Music/Intro Won", "SetParameter Engines/Six rpm 1500 on /Car"}));
}

TEST_F(SoundTest, TheListenerSwitchedOnLastHears) {
  auto* camera = new SceneObject("Main Camera");
  auto* first = camera->Add<AudioListener>();
  EXPECT_EQ(AudioListener::Current(), first);
  auto* startLine = new SceneObject("Start Line");
  auto* second = startLine->Add<AudioListener>();
  EXPECT_EQ(AudioListener::Current(), second);
  DestroyNow(startLine);
  EXPECT_EQ(AudioListener::Current(), first);
  first->SetEnabled(false);
  EXPECT_EQ(AudioListener::Current(), nullptr);
}

TEST_F(RecordedSoundTest, WhatOneFramePostsIsHeardTogether) {
  // The four posts come before the first update. The loop must begin at volume 0, without a moment
  // at full level, and the Beep that is stopped in the same frame must not be heard.
  Post("Engines/Six", SoundAction::Play);
  Post("Engines/Six", SoundAction::SetVolume, 0);
  Post("HUD/Beep", SoundAction::Play);
  Post("HUD/Beep", SoundAction::Stop);
  EXPECT_LE(Loudest(Hear()), kSilence);
  Post("Engines/Six", SoundAction::SetVolume, 1);
  Hear();
  EXPECT_GT(Loudest(Hear()), 3000);
}

TEST_F(RecordedSoundTest, StopAndPauseDoNotClick) {
  for (const SoundAction action : {SoundAction::Pause, SoundAction::Stop}) {
    Post("Engines/Six", SoundAction::Play);
    Hear();
    std::vector<int16_t> samples = Hear();
    const int level = Loudest(samples);
    Post("Engines/Six", action);
    for (int i = 0; i < 3; ++i) {
      const std::vector<int16_t> next = Hear(0.02f);
      samples.insert(samples.end(), next.begin(), next.end());
    }
    EXPECT_LE(std::abs(samples.back()), kSilence);
    int steepest = 0;
    // Compares neighbours of one channel. The wave stands at a constant level, so the differences
    // come from the fade; a sudden cut would be a step of the whole level, 50 times the limit.
    for (size_t i = 2; i < samples.size(); ++i)
      steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));
    EXPECT_LT(steepest, level / 50) << EnumName(action);
    Post("Engines/Six", SoundAction::Stop);
    EXPECT_LE(Loudest(Hear(0.01f)), kSilence) << "what was paused isn't heard again when it is stopped";
  }
}

TEST_F(RecordedSoundTest, LayersFollowParameters) {
  Post("Engines/Six", SoundAction::Play);
  Hear();
  const int low = Loudest(Hear());
  mEngine->SetParameter("Engines/Six", "rpm", 2000, nullptr);
  Hear();
  EXPECT_NEAR(Loudest(Hear()), low / 2, 50);  // the other wave has half the level
}

TEST_F(RecordedSoundTest, ASwitchChoosesTheLeadInBeforeALoop) {
  Post("Music/Main", SoundAction::Play);
  Hear();
  const int loop = Loudest(Hear(0.1f));
  Post("Music/Main", SoundAction::Stop);
  Hear();
  Hear();
  // Won chooses Beep, 0.1 s long at half the level of Tone, so 0.09 s lie wholly within the
  // lead-in. The 30 frames after it last 1.5 s and pass the end of the one-second Tone.
  Post("Music/Intro", SoundAction::SetSwitch, 0, "Won");
  Post("Music/Main", SoundAction::Play);
  EXPECT_NEAR(Loudest(Hear(0.09f)), loop / 2, 50);
  for (int i = 0; i < 30; ++i) EXPECT_NEAR(Loudest(Hear()), loop, 50) << "without a gap, and again and again";
}

TEST_F(RecordedSoundTest, FactorsOfABusAreSeparate) {
  SoundBus* all = mEngine->Bus("Audio_SFX");
  SoundBus* engines = mEngine->Bus("Audio_SFX_Engines");
  ASSERT_TRUE(all && engines);
  EXPECT_EQ(mEngine->Bus("Audio_Nothing"), nullptr);
  Post("Engines/Six", SoundAction::Play);
  Hear();
  const int full = Loudest(Hear());

  // Fade and volume are separate factors, so a changed volume leaves a faded bus silent. Half way
  // through the 0.2 s of the fade in, the fade stands at 0.5; at its end the volume of 0.5 alone
  // halves the level. Muting Audio_SFX also silences Audio_SFX_Engines.
  engines->FadeOut(0);
  engines->SetVolume(engines->Volume() - 0.5f);
  Hear();
  EXPECT_LE(Loudest(Hear()), kSilence);
  engines->FadeIn(0.2f, 0.5f);
  Hear(0.1f);
  EXPECT_NEAR(engines->Fade(), 0.5f, 0.01f);
  Hear(0.1f);
  EXPECT_NEAR(Loudest(Hear()), full / 2, 50);
  all->SetMuted(true);
  Hear();
  EXPECT_LE(Loudest(Hear()), kSilence);
  all->SetMuted(false);
  engines->SetVolume(1);
  Hear();
  EXPECT_NEAR(Loudest(Hear()), full, 50);
}

TEST(Wave, ReadsBackWhatItWrites) {
  Wave wave;
  wave.Channels = 2;
  wave.Rate = 22050;
  wave.Samples = {1, -2, 300, -32768};
  const std::string bytes = WriteWave(wave);
  const std::optional<Wave> read = ReadWave(bytes);
  ASSERT_TRUE(read);
  EXPECT_EQ(read->Samples, wave.Samples);
  EXPECT_EQ(read->Frames, 2);
  EXPECT_EQ(read->Rate, 22050);
  // Pieces that end too early, from an empty one to one that lacks its last byte, must be refused
  // and not read in part.
  for (const size_t size : {size_t{0}, size_t{7}, size_t{20}, bytes.size() - 1})
    EXPECT_FALSE(ReadWave(bytes.substr(0, size))) << size;
}

TEST_F(UnpreparedSoundTest, AWaveIsReadWhenItIsFirstPlayed) {
  Hear();
  // The file is replaced before the first play. The new level of 16000 tells the two apart, as the
  // old Beep of 4000 couldn't pass 6000, and the length of a second leaves sound for the frame
  // after the wait.
  WriteLevel("Beep", 16000, 1);  // nobody has read the quiet one
  Post("HUD/Beep", SoundAction::Play);
  int loudest = 0;
  while (loudest <= kSilence) loudest = Loudest(Hear());
  EXPECT_GT(Loudest(Hear()), 6000);
}

TEST_F(RecordedSoundTest, WhatIsReleasedIsReadAgainUnlessItPlays) {
  Post("Engines/Six", SoundAction::Play);
  Hear();
  const int level = Loudest(Hear());
  WriteLevel("Tone", 16000, 1);
  // The wave is in use, so it must stay as it is, although its file now holds twice the level.
  // After the stop and 0.2 s for it to end, the same call lets it go, and Prepare reads the new
  // file.
  mEngine->Release("Engines/");
  EXPECT_NEAR(Loudest(Hear()), level, 50);
  Post("Engines/Six", SoundAction::Stop);
  Hear(0.1f);
  Hear(0.1f);
  mEngine->Release("Engines/");
  while (!mEngine->Prepare("Engines/")) std::this_thread::yield();
  Post("Engines/Six", SoundAction::Play);
  Hear();
  EXPECT_NEAR(Loudest(Hear()), 2 * level, 100);
}

TEST_F(RecordedSoundTest, ALayerThatHasEndedStaysSilentAfterAPause) {
  std::map<std::string, SoundEvent> events;
  // Beep ends after 0.1 s, while the silent Tone keeps the event going for a second. At 0.3 s the
  // pause meets one part that has ended and one still running, and resuming must not start Beep
  // again.
  ReadAs(ReadJson(R"({ "Bang": { "Waves": ["Beep"], "Layers": [{ "Waves": ["Tone"], "Volume": 0 }] } })"),
         events);
  mEngine->AddEvents(std::move(events));
  Post("Bang", SoundAction::Play);
  EXPECT_GT(Loudest(Hear(0.3f)), kSilence);
  Post("Bang", SoundAction::Pause);
  for (int frame = 0; frame < 3; ++frame) Hear();
  Post("Bang", SoundAction::Unpause);
  EXPECT_LE(Loudest(Hear()), kSilence);
}

// Two loops of one machine at different speeds, the second upside down: they cancel each other as long as
// they are in step.
TEST_F(RecordedSoundTest, LayersInStepStaySo) {
  for (const auto& [name, turns] : {std::pair("Slow", 40), std::pair("Quick", -50)}) {
    Wave wave;
    // Slow makes 40 turns and has pitch 5, Quick makes 50 and has pitch 4: both come to 200, and
    // the minus sign turns Quick over. Whole numbers of turns let the waves loop without a jump.
    for (int i = 0; i < 4000; ++i)
      wave.Samples.push_back(static_cast<int16_t>(8000 * std::sin(2 * M_PI * i * turns / 4000.0)));
    ASSERT_TRUE(WriteFile(mFolder + "/sounds/" + name + ".wav", WriteWave(wave)));
  }
  std::map<std::string, SoundEvent> events;
  ReadAs(
      ReadJson(
          R"({ "Machine": { "Loop": true, "InStep": true, "Follow": [{ "Parameter": "rpm", "Tuned": 4000 }],
    "Layers": [{ "Waves": ["Slow"], "Pitch": 5 }, { "Waves": ["Quick"], "Pitch": 4 }] } })"),
      events);
  mEngine->AddEvents(std::move(events));
  while (!mEngine->Prepare("Machine")) std::this_thread::yield();
  Post("Machine", SoundAction::Play);
  for (const float rpm : {911.3f, 733.7f}) {
    mEngine->SetParameter("Machine", "rpm", rpm, nullptr);
    // 20 s give small errors of position time to add up; layers that drift apart would no longer
    // cancel.
    for (int i = 0; i < 200; ++i) Hear(0.1f);
    EXPECT_LT(Loudest(Hear()), 400) << rpm;
  }
}

TEST_F(RecordedSoundTest, AnEventCanBorrowTheSoundOfAnother) {
  std::map<std::string, SoundEvent> events;
  ReadAs(ReadJson(R"({ "Pass": { "Bus": "Audio_Pass", "Loop": true, "Borrows": true } })"), events);
  mEngine->AddEvents(std::move(events));
  Post("Pass", SoundAction::Play);
  EXPECT_EQ(mEngine->CountPlaying(), 0) << "it has none of its own";
  Post("Pass", SoundAction::SetSwitch, 0, "Engines/Six");
  Post("Pass", SoundAction::Play);
  Hear();
  const int low = Loudest(Hear());
  EXPECT_GT(low, 3000);
  // The parameter is set on Pass, and the borrowed layers follow it. Muting the bus of Engines/Six
  // changes nothing, because the sound doesn't go through that bus when it is borrowed.
  mEngine->SetParameter("Pass", "rpm", 2000, nullptr);
  mEngine->Bus("Audio_SFX_Engines")->SetMuted(true);
  Hear();
  EXPECT_NEAR(Loudest(Hear()), low / 2, 50);
}

// Its second half is twice as loud.
// As when the sound server restarts.
TEST_F(RecordedSoundTest, LoopsGoOnOnNewSpeakersAndShortSoundsAreOver) {
  Post("Engines/Six", SoundAction::Play);
  Post("HUD/Beep", SoundAction::Play);
  const int before = Loudest(Hear());
  mEngine->MoveTo(OpenSilence());
  mEngine->Update(0.05f, 0.05f);
  EXPECT_EQ(mEngine->CountPlaying(), 1);
  std::unique_ptr<Speakers> speakers = Speakers::OpenRecorder();
  // The plain pointer must follow to the new recorder before the move, or Hear() would render from
  // speakers that the engine has given up.
  mSpeakers = speakers.get();
  mEngine->MoveTo(std::move(speakers));
  while (!mEngine->Prepare("Engines/")) std::this_thread::yield();
  const int after = Loudest(Hear());
  EXPECT_GT(after, kSilence);
  EXPECT_LT(after, before);
}

TEST_F(RecordedSoundTest, LongMusicIsReadWhileItPlaysAndStartsFromAnotherPlaceEachTime) {
  Wave wave;
  wave.Frames = 24 * wave.Rate;
  for (int i = 0; i < wave.Frames; ++i)
    wave.Samples.push_back(static_cast<int16_t>((i < wave.Frames / 2 ? 4000 : 8000) * std::sin(i * 0.05)));
  ASSERT_TRUE(WriteFile(mFolder + "/sounds/Long.ogg", PackWave(wave)));
  std::map<std::string, SoundEvent> events;
  ReadAs(ReadJson(R"({ "Long": { "Loop": true, "Waves": ["Long"], "Starts": [12, 0] } })"), events);
  mEngine->AddEvents(std::move(events));
  while (!mEngine->Prepare("Long")) std::this_thread::yield();
  const auto hearAt = [&](int tenths) {
    for (int i = 0; i < tenths; ++i) Hear(0.1f);
    return Loudest(Hear(0.1f));
  };
  Post("Long", SoundAction::Play);
  // The first play starts at 12 s. After 2 s it is at 14 s, in the loud half; 11.1 s later it has
  // passed the end at 24 s and is at 1.1 s, in the quiet half; 12.1 s more lead to 13.2 s, loud
  // again. The second play starts at 0, so it is quiet after 2 s.
  const int loud = hearAt(20);
  EXPECT_NEAR(hearAt(110), loud / 2, 50) << "from its end to its beginning";
  EXPECT_NEAR(hearAt(120), loud, 50);
  Post("Long", SoundAction::Stop);
  Hear(0.1f);
  Hear(0.1f);
  Post("Long", SoundAction::Play);
  EXPECT_NEAR(hearAt(20), loud / 2, 50);
}
