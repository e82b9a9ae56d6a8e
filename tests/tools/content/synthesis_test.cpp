/*
 * Checks the sounds that the builder makes by measuring their samples, instead of comparing them
 * with stored recordings. Small helpers measure the tone, the loudness, the seam of a loop and its
 * likeness to itself. The engine tests hold the loops of one recipe against their revs, those for
 * effects go from JSON through Make to finished waves, and those for music play a Score written in
 * the test. Times in the scores follow from a tempo of 60, so that each note can be looked for at
 * a known second.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "content/sounds/engine_voice.h"
#include "content/sounds/score.h"
#include "content/sounds/sound_maker.h"
#include "content/sounds/sound_recipe.h"

namespace {

// The measure for a seam: a jump no larger than one within the wave itself isn't heard as a click.
// Gives 0 for fewer than two samples.
int SteepestStep(const Wave& wave) {
  int steepest = 0;
  for (size_t i = 1; i < wave.Samples.size(); ++i)
    steepest = std::max(steepest, std::abs(wave.Samples[i] - wave.Samples[i - 1]));
  return steepest;
}

// The step from the last sample back to the first, as a loop takes it. The wave must not be empty.
int Seam(const Wave& wave) {
  return std::abs(wave.Samples.front() - wave.Samples.back());
}

// How alike a sound is to itself some samples later: 1 for the same, 0 for another.
double Likeness(const Wave& wave, size_t later) {
  // Samples beyond the end are taken from the start, as in a loop. Dividing by the wave's own
  // energy makes the result independent of loudness; a wave turned upside down gives -1.
  double same = 0, all = 0;
  for (size_t i = 0; i < wave.Samples.size(); ++i) {
    const double sample = wave.Samples[i], other = wave.Samples[(i + later) % wave.Samples.size()];
    same += sample * other;
    all += sample * sample;
  }
  return same / all;
}

// The tone's Hz, by counting where the wave comes up through zero.
float ToneOf(const Wave& wave, float from, float to) {
  // Counts in the first channel only, and at kSoundRate whatever the wave says. The shorter the
  // stretch, the coarser the result: 440 Hz over 0.35 s has 154 ups, and one missed gives 437,
  // hence the tolerances below.
  const auto first = static_cast<size_t>(from * kSoundRate), last = static_cast<size_t>(to * kSoundRate);
  const auto channels = static_cast<size_t>(wave.Channels);
  int ups = 0;
  for (size_t i = first + 1; i < last; ++i)
    ups += wave.Samples[(i - 1) * channels] < 0 && wave.Samples[i * channels] >= 0;
  return static_cast<float>(ups) / (to - from);
}

// Goes through all channels, at the wave's own rate; the end is left out.
int Loudest(const Wave& wave, float from, float to) {
  const auto channels = static_cast<float>(wave.Channels * wave.Rate);
  int loudest = 0;
  for (auto i = static_cast<size_t>(from * channels); i < static_cast<size_t>(to * channels); ++i)
    loudest = std::max(loudest, std::abs(int{wave.Samples[i]}));
  return loudest;
}

// Problems are gathered as text, so that a recipe with a fault shows it in the failure instead of
// just sounding wrong. The waves get their names from "A/B".
MadeSound Make(const char* json) {
  std::string problems;
  MadeSound made =
      MakeSound("A/B", **ReadJson(json, true).As<JsonDictPtr>(),
                [&](const JsonProblem& problem) { problems += problem.Field + " " + problem.Text + "\n"; });
  EXPECT_EQ(problems, "");
  return made;
}

}  // namespace

// A four, as the game would have it.
class EngineVoiceTest : public testing::Test {
 protected:
  // The four cylinders fire evenly over the 720 degrees that a four-stroke engine needs for one
  // cycle.
  static EngineRecipe Four() {
    EngineRecipe recipe;
    recipe.Firing = {0, 180, 360, 540};
    recipe.Idle = 900;
    recipe.Redline = 7200;
    return recipe;
  }
  const EngineVoice mVoice{Four()};
};

TEST_F(EngineVoiceTest, LoopsTurnWithTheirRevsAndHaveNoSeam) {
  // Without this, a voice with no loops would pass, as the checks below would never run.
  ASSERT_GT(mVoice.Loops().size(), 10u);
  for (const EngineLoop& loop : mVoice.Loops()) {
    // One cycle is two turns of the crank, thus 120 / Rpm seconds: 0.02 s at 6000. A loop that
    // turns with its revs resembles itself after so many samples.
    const float cycle = 120 / loop.Rpm * static_cast<float>(loop.Sound.Rate);
    if (loop.Running == EngineRunning::Load || loop.Running == EngineRunning::Free)
      EXPECT_GT(Likeness(loop.Sound, static_cast<size_t>(std::lround(cycle))), 0.5) << loop.Name;
    EXPECT_LT(Seam(loop.Sound), SteepestStep(loop.Sound)) << loop.Name;
    EXPECT_LT(Loudest(loop.Sound, 0, loop.Sound.Seconds()), 32000) << loop.Name;
  }
}

// Played at any revs, each loop turns as fast as the crank, by whole numbers that keep them together.
TEST_F(EngineVoiceTest, LoopsStayInStep) {
  const SoundEvent event = mVoice.Event("Engines/Four");
  // Has to stop the test, since the same index is used for both lists below.
  ASSERT_EQ(event.Layers.size(), mVoice.Loops().size());
  EXPECT_TRUE(event.InStep);
  // How much faster than tuned the event plays at the red line. Revs, Pitch and this factor must
  // multiply to 7200, so a loop of half the revs needs twice the Pitch.
  const float atRedline = EngineVoice::kRedline / event.Follow[0].Tuned;
  for (size_t i = 0; i < event.Layers.size(); ++i) {
    const float pitch = event.Layers[i].Pitch;
    EXPECT_EQ(pitch, std::round(pitch));
    EXPECT_NEAR(mVoice.Loops()[i].Rpm * pitch * atRedline, 7200, 1);
  }
}

TEST(SoundMaker, EffectsHaveTheirToneLengthAndTakes) {
  // The first tone lasts until 0.2 s and the second begins at 0.3, which leaves a pause to measure
  // from 0.25 to 0.29.
  const char* json = R"({ "Near": 5, "Make": { "Length": 0.5, "Takes": 2, "Parts": [
    { "Pitch": [[0, 400]], "Length": 0.2, "Stray": 0.1 }, { "Pitch": [[0, 800]], "At": 0.3 } ] } })";
  const MadeSound made = Make(json);
  ASSERT_EQ(made.Waves.size(), 2u);
  EXPECT_EQ(made.Event.Waves, (std::vector<std::string>{"A/B~1", "A/B~2"}));
  const Wave& wave = made.Waves[0].second;
  EXPECT_EQ(wave.Channels, 1) << "it is heard from a place";
  EXPECT_FLOAT_EQ(wave.Seconds(), 0.5f);
  EXPECT_NEAR(ToneOf(wave, 0.05f, 0.15f), 400, 10);
  EXPECT_NEAR(ToneOf(wave, 0.35f, 0.45f), 800, 10);
  EXPECT_LT(Loudest(wave, 0.25f, 0.29f), Loudest(wave, 0, 0.2f) / 50);
  // Chance in a recipe has to be repeatable from build to build, yet differ between the takes of
  // one sound.
  EXPECT_EQ(wave.Samples, Make(json).Waves[0].second.Samples) << "always the same";
  EXPECT_NE(wave.Samples, made.Waves[1].second.Samples);
}

TEST(SoundMaker, LoopsHaveNoSeam) {
  for (const char* source : {"Sine", "Noise", "Saw"}) {
    // 311.7 Hz for 0.61 s makes 190.137 waves, not a whole number, so a tone that was merely cut
    // off at the end would jump.
    const MadeSound made = Make((R"({ "Near": 5, "Loop": true, "Make": { "Length": 0.61, "Parts": [
      { "Source": ")" + std::string(source) +
                                 R"(", "Pitch": [[0, 311.7]], "LowPass": [[0, 900]] } ] } })")
                                    .c_str());
    const Wave& wave = made.Waves[0].second;
    EXPECT_LE(Seam(wave), SteepestStep(wave)) << source;
    // A loop could also hide its seam by fading in and out. Start and end must therefore keep at
    // least a quarter of the loudness in the middle.
    EXPECT_GT(Loudest(wave, 0, 0.01f), Loudest(wave, 0.2f, 0.4f) / 4) << source;
    EXPECT_GT(Loudest(wave, 0.59f, 0.6f), Loudest(wave, 0.2f, 0.4f) / 4) << source;
  }
}

TEST(Score, NotesComeWhereTheyAreWritten) {
  Score score;
  score.Tempo = 60;  // a sixteenth is a quarter of a second
  ScoreInstrument& lead = score.Instruments["Lead"];
  lead.Parts.resize(1);
  lead.Room = 0;
  // The line has 8 sixteenths, 2 s, and is played twice to fill the one bar of 4 s. A4 with its
  // dash sounds for half a second, then comes a pause, and A5 follows after 1 s.
  score.Sections["A"] = {1, {{"Lead", {"A4 - . . | A5! . . ."}}}, "", ""};
  const Wave wave = PlayScore(score, {"A", "A"}, true);
  EXPECT_FLOAT_EQ(wave.Seconds(), 8);
  for (const float start :
       {0.0f, 2.0f, 6.0f}) {  // the line starts again within the section, and so does that
    EXPECT_NEAR(ToneOf(wave, start + 0.05f, start + 0.4f), 440, 5);
    EXPECT_LT(Loudest(wave, start + 0.55f, start + 0.95f), 40);
    EXPECT_NEAR(ToneOf(wave, start + 1.05f, start + 1.2f), 880, 10);
  }
}

TEST(Score, SaysWhatCannotBePlayed) {
  Score score;
  score.Instruments["Lead"].Parts.resize(1);
  // Writes section A anew each time, so that the calls don't influence each other; an empty answer
  // means that it could be played.
  const auto play = [&](const char* instrument, const char* line) -> std::string {
    score.Sections["A"] = {1, {{instrument, {line}}}, "", ""};
    try {
      PlayScore(score, {"A"}, true);
    } catch (const ScoreError& error) {
      return error.what();
    }
    return "";
  };
  EXPECT_EQ(play("Lead", "A4 H2 . ."), "Lead in \"A\": \"H2\" is no note");
  EXPECT_EQ(play("Lead", "A4 . ."), "Lead in \"A\": 3 sixteenths don't fill a section of 16");
  EXPECT_EQ(play("Flute", "A4 . . ."), "there is no instrument \"Flute\" for section \"A\"");
  EXPECT_EQ(play("Lead", "A4+C5 - . ."), "");
  // A bare number is a step of a chord, and this section names no chords to count it from.
  EXPECT_EQ(play("Lead", "8 . . ."), "Lead in \"A\": \"8\" is no note") << "there are no chords";
  // A section that starts from itself has to be refused, or looking up its notes would never end.
  score.Sections["A"].From = "A";
  EXPECT_THROW(PlayScore(score, {"A"}, true), ScoreError);
}

TEST(Score, TracksFollowTheChordsOfTheirSectionOrOfTheOneItStartsFrom) {
  Score score;
  score.Tempo = 60;
  ScoreInstrument& lead = score.Instruments["Lead"];
  lead.Parts.resize(1);
  lead.Room = 0;
  // Chords are laid from here upwards: step 1 of Am is A4 itself, and step 1 of D the D above it,
  // 587.3 Hz.
  lead.Low = "A4";
  // A space in the chords begins a new bar and a comma divides one. The line fills one bar of 4 s,
  // so it is played over Am first, then over D, with A from second 6 on.
  score.Sections["A"] = {2, {{"Lead", {"1 - . . 3 - . . 8 - . . . . . ."}}}, "", "Am D,A"};
  // Has no line of its own and plays that of A, but over D. It starts at 8 s, after the two bars
  // of A.
  score.Sections["B"] = {0, {}, "A", "D"};
  score.Loop = {"A", "B"};
  score.Starts = {"B"};
  EXPECT_EQ(StartsOf(score), std::vector<float>{8});
  const Wave wave = PlayScore(score, score.Loop, true);
  const float wanted[][2] = {{0, 440},    {1, 523.3f}, {2, 880},  // A minor
                             {4, 587.3f}, {5, 740},    {6, 880},  // D, and A from the middle of the bar
                             {8, 587.3f}, {9, 740}};
  for (const auto& [at, hertz] : wanted) EXPECT_NEAR(ToneOf(wave, at + 0.05f, at + 0.4f), hertz, 6) << at;
}
