/*
 * Plays short made-up races to the watchers that spot badly timed gear changes, and counts the
 * hints they ask for. Each race is a list of stretches, cut into samples of a quarter of a second;
 * when a watcher wants to speak, it is told at once that its hint was shown. Usage is kept apart
 * from the watcher, so it can outlast a race. The watcher for late changes also consults the one
 * for downward changes, so both have to see the same samples.
 */
#include "race_scene/hints/gear_change_watchers.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

// So many quarters of a second in this gear.
struct Stretch {
  // With one quarter as the default, {1, kRed, 40} means ten seconds in first gear at the red
  // light, and {2, 0} a single sample in second.
  int Gear, Lights, Quarters = 1;
  float WheelSpin = 0;
};
struct Case {
  const char* What;
  std::vector<Stretch> Race;
  int Hints;
};

constexpr int kGreen = 4, kRed = 5, kTopGear = 5;

int CountHints(const std::vector<Stretch>& race, GearChangeWatcher& watcher, IntelligentTutorialUsage& usage,
               GearChangeWatcher* beside = nullptr) {
  int hints = 0;
  for (const Stretch& stretch : race)
    for (int quarter = 0; quarter < stretch.Quarters; ++quarter) {
      // The third value is 1 at the red light and 0.8 otherwise, on either side of the 0.9 after
      // it. The last one is the time that the sample covers.
      const GearSample car{stretch.Gear, stretch.Lights,    stretch.Lights == kRed ? 1 : 0.8f,
                           0.9f,         stretch.WheelSpin, stretch.Gear == kTopGear,
                           0.25f};
      if (watcher.Watch(car, usage)) {
        // This has to follow straight away, because the samples after it must be judged knowing
        // that the hint was given.
        watcher.OnShown(usage);
        ++hints;
      }
      // The second watcher gets the sample after the first, so the first sees its findings one
      // sample later. Its own hints aren't counted.
      if (beside) beside->Watch(car, usage);
    }
  return hints;
}

template <class Watcher>
void ExpectHints(const std::vector<Case>& cases) {
  for (const Case& each : cases) {
    // Fresh objects for each case keep the hints of one race from silencing those of the next.
    Watcher watcher;
    IntelligentTutorialUsage usage;
    EXPECT_EQ(CountHints(each.Race, watcher, usage), each.Hints) << each.What;
  }
}

TEST(GearChangeWatchers, SeeEarlyQuickAndDownwardChanges) {
  ExpectHints<IntelligentTutorialGearTooEarly>({{"the launch", {{0, 0}, {1, 0}}, 0},
                                                {"at two lights", {{1, 2}, {2, 0}}, 1},
                                                {"at three", {{1, 3}, {2, 0}}, 0}});
  // Each gear lasts a quarter of a second here. Of the four changes from first to fifth, only
  // those out of second and third count, hence two hints; two quarters in a gear are already long
  // enough.
  ExpectHints<IntelligentTutorialGearTwiceTooQuickly>(
      {{"out of first", {{1, 0}, {2, 0}}, 0},
       {"out of second and third, but not fourth", {{1, 0}, {2, 0}, {3, 0}, {4, 0}, {5, 0}}, 2},
       {"after half a second", {{1, 0}, {2, 0, 2}, {3, 0}}, 0},
       {"quick, but at the right light", {{1, 0}, {2, kGreen}, {3, 0}}, 0}});
  ExpectHints<IntelligentTutorialGearChangeDown>({{"once in a race", {{3, 0}, {2, 0}, {1, 0}}, 1}});
}

TEST(GearChangeWatchers, SeeLateChangesUnlessThereIsAnExcuse) {
  // Forty quarters at the red light draw a hint while the gear is still held, and the late change
  // after it adds no second one.
  const Case cases[] = {{"at the red light", {{1, kRed}, {2, 0}}, 1},
                        {"with spinning wheels", {{1, kRed}, {1, kRed, 1, 0.2f}, {1, kRed}, {2, 0}}, 0},
                        {"which excuse one gear", {{1, kRed}, {1, kRed, 1, 0.2f}, {2, kRed}, {3, 0}}, 1},
                        {"a held gear, once for the race", {{1, kRed, 40}, {2, 0}, {2, kRed}, {3, 0}}, 1},
                        {"top gear", {{kTopGear, kRed, 40}}, 0},
                        {"after changing down", {{2, 0}, {1, kRed, 40}, {2, 0}}, 0}};
  for (const Case& each : cases) {
    // The late watcher is given this one, so it is declared first and destroyed last.
    IntelligentTutorialGearChangeDown down;
    IntelligentTutorialGearTooLate late(down);
    IntelligentTutorialUsage usage;
    EXPECT_EQ(CountHints(each.Race, late, usage, &down), each.Hints) << each.What;
  }
}

TEST(GearChangeWatchers, TakeThreeGoodChangesInARowAsLearnt) {
  IntelligentTutorialGearChangeDown down;
  IntelligentTutorialGearTooLate late(down);
  IntelligentTutorialUsage usage;
  // The change out of second comes at the red light and breaks the run, so only the two good ones
  // after it count: one short of three.
  CountHints({{1, kGreen}, {2, kRed}, {3, kGreen}, {4, kGreen}, {5, 0}}, late, usage);
  EXPECT_FALSE(late.HasBeenLearnt(usage));
  // The watcher forgets the race, so going from fifth to first isn't taken for a change. The run
  // of two is kept in the usage, and one more good change completes it.
  late.Forget();
  CountHints({{1, kGreen}, {2, 0}}, late, usage);
  EXPECT_TRUE(late.HasBeenLearnt(usage));
}

}  // namespace
