/*
 * Drives tweens frame by frame and compares the exact shares they hand out. Two tests run routines
 * on a host object inside a TestGame, whose steps last 1/60 of a second; the third advances a
 * TweenStates by hand and needs no game. A timed row's share is the time since its delay divided
 * by its length, held at 1 and then eased.
 */
#include "ui/timelines/tween.h"

#include <gmock/gmock.h>

#include "support/test_game.h"
#include "ui/spare/motion_helpers.h"

using testing::ElementsAre;
using testing::FloatNear;

namespace {

Component* Host() {
  return (new SceneObject)->Add<ThrobHelper>();
}
auto About(float value) {
  return FloatNear(value, 1e-4f);
}

TEST(Tween, RowsRunSideBySideAndEndExactly) {
  TestGame game;
  std::vector<float> first, second;
  std::string order;
  const RunningRoutine run = Host()->StartRoutine(Tween::Play({
      {.Length = 0.04f,
       .Apply = [&](float share) { first.push_back(share); },
       .OnEnd = [&] { order += "end "; }},
      {.Delay = 0.06f,
       .Length = 0.02f,
       .Ease = Easing::ExpoOut,
       .Apply = [&](float share) { second.push_back(share); },
       .OnBegin = [&] { order += "begin"; }},
  }));
  EXPECT_THAT(first, ElementsAre(0)) << "a delay of 0 is no wait";
  // The steps end at 0.0167, 0.0333, 0.05, 0.0667 and 0.0833. The first row passes 0.04 in the
  // third; in the fourth the second row is 0.0067 beyond its delay, a third of its length.
  game.Step(5);
  EXPECT_THAT(first, ElementsAre(0, About(0.41667f), About(0.83333f), 1));
  EXPECT_THAT(second, ElementsAre(About(Easing::ExpoOut(1 / 3.0f)), 1));
  EXPECT_EQ(order, "end begin");
  EXPECT_FALSE(run.IsRunning());
}

TEST(Tween, ByRateItEndsAFrameAfterItHasArrived) {
  TestGame game;
  // Gives the routine a frame time to use at its start: 24 / 60 = 0.4 is handed out before the
  // steps below.
  game.Step();
  std::vector<float> shares;
  const RunningRoutine run =
      Host()->StartRoutine(Tween::AtRate(24, {}, [&](float share) { shares.push_back(share); }));
  game.Step(2);
  EXPECT_THAT(shares, ElementsAre(About(0.4f), About(0.8f), 1));
  EXPECT_TRUE(run.IsRunning());
  game.Step();
  EXPECT_FALSE(run.IsRunning());
}

TEST(Tween, StatesCarryWhatAFrameOvershoots) {
  float a = 0, b = 0, c = 0;
  TweenStates states({{.Length = 1, .Apply = [&](float share) { a = share; }},
                      {.Delay = 0.25f, .Length = 1, .Apply = [&](float share) { b = share; }},
                      {.Length = 9, .Apply = [&](float share) { c = share; }}});
  states.Advance(1.5f);
  EXPECT_EQ(a, 1);
  EXPECT_EQ(b, 0) << "the next one begins with the next frame";
  // The 0.5 left over from before and this 0.25 make 0.75; less the delay of 0.25, that is half of
  // the second row.
  states.Advance(0.25f);
  EXPECT_EQ(b, 0.5f);
  states.Finish();
  EXPECT_TRUE(states.IsDone());
  EXPECT_EQ(b + c, 2);
}

}  // namespace
