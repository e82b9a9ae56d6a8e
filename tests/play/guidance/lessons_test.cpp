/*
 * Plays the tutorial's two races through reported input and checks what the bubbles and popups say
 * and when they hold the race. Each test builds a PlayedGame, wraps it in PlayedLessons and calls
 * Start; whoever wants the second lesson must first drive the first to its end. The helpers read
 * the bubbles, key mappings and car of the running game from shared instances, so they make sense
 * only while a game is alive. Beginner is a simulated driver with slow reactions, with whom the
 * last suite checks that the second lesson can be won.
 */
#include <deque>

#include "cars/physics/car_physics.h"
#include "engine/base/random.h"
#include "engine/input/input.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/world.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "race/race_results_tracker.h"
#include "race_scene/hud/controls/hud_hit_state.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/race/competitor_manager.h"
#include "support/on_screen.h"
#include "support/played_lessons.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Action = KeyMappings::Action;

// A bubble in any other animation state counts as no text. With several on display the first in
// the list wins, and the empty string stands for none.
std::string BubbleText() {
  for (const BubbleMessage* bubble : BubbleManager::Instance()->Messages())
    if (bubble->CurrentState() == BubbleMessage::AnimState::DISPLAY) return bubble->GetTextSprite()->Text;
  return "";
}

// The brackets belong to the search, so that a short key name isn't found inside an ordinary word.
// The mapping is looked up at each call and so follows a change made during the test.
bool BubbleNames(Action action) {
  return BubbleText().find("[" + KeyMappings::Instance()->GetMappingString(action) + "]") !=
         std::string::npos;
}

// A bubble that is already on display satisfies this too, so it can't tell a new one from an old
// one.
bool ReachBubble(PlayedGame& game) {
  return game.StepUntil([] { return !BubbleText().empty(); }, 3000);
}

void ShowUrgentPopUp() {
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Lessons/Stage5Nitrous"), PopUpPriority::System);
}

// He sees the lights late, by a time that differs with every try, and sometimes can't wait for the green one. At
// first he holds the pedal down, as the first race has taught him.
class Beginner {
 public:
  // One seed gives one sequence of delays and choices. The generator runs on from try to try, so
  // the tries of one Beginner differ, yet a failing run can be repeated.
  Beginner(PlayedGame& game, int seed) : mGame(game), mRandom(static_cast<uint64_t>(seed)) {}

  // To the finish, or until a hint takes him back to the start. Whether he has won.
  bool Try(bool floorsIt) {
    const size_t framesLate = static_cast<size_t>(mRandom.Range(20, 45));
    // A delay line of constant length: each pass pushes the present number of lights at the back
    // and drops the oldest at the front. With framesLate at 30, the front is what the lights
    // showed 29 passes ago. The zeros mean that he has seen nothing yet.
    std::deque<int> seen(framesLate, 0);
    int shiftsAt = ChooseLight();
    bool hasLaunched = false;
    // Relies on the order of the race states. After the launch, a state below race can only mean
    // that a hint has put him back to the start.
    while (State() < RaceStateEnum::end && !(hasLaunched && State() < RaceStateEnum::race)) {
      hasLaunched = State() == RaceStateEnum::race;
      // The pedal is released before he confirms, and the pass ends here, so frames with a popup
      // don't enter the delay line.
      if (HasPopUp()) {
        HoldPedal(false);
        mGame.Wait(0.1f);
        mGame.Confirm();
        continue;
      }
      seen.push_back(PlayedRace::Car().GearChangeState().CalculateNumberOfActiveLights().first);
      seen.pop_front();
      // Before the launch he holds the pedal throughout if he floors it. Otherwise he does so
      // until the countdown, and from then on while the lights he saw late number fewer than four.
      // Once the race is on he lets go and only shifts.
      HoldPedal(!hasLaunched && (floorsIt || State() < RaceStateEnum::countdown || seen.front() < 4));
      // Until the car rolls in gear at 10 mph, the lights seen at the start are wiped, or they
      // would set off a shift. Before the launch they must stay, because the pedal depends on
      // them.
      if (!hasLaunched || PlayedRace::Car().GearBox.CurrentGear < 1 || PlayedRace::Car().SpeedMPH() < 10) {
        if (hasLaunched) seen.assign(framesLate, 0);
      } else if (seen.front() >= shiftsAt) {
        Report(InputEvent::Kind::KeyDown, Action::GEAR_UP);
        Report(InputEvent::Kind::KeyUp, Action::GEAR_UP);
        mGame.Step(4);
        // Without this, the lights of the old gear would still come through the delay line and
        // cause a second shift at once.
        seen.assign(framesLate, 0);
        shiftsAt = ChooseLight();
      }
      mGame.Step();
    }
    // The key would otherwise stay down after the try, and the next one would begin with it held.
    HoldPedal(false);
    if (State() < RaceStateEnum::end) return false;
    std::cout << "a beginner's " << RaceResultsTracker::You()->RaceTime << " s against "
              << RaceResultsTracker::Them->RaceTime << " s\n";
    if (RaceResultsTracker::You()->IsWinner) return true;
    // A lost race ends with a popup; confirming it here lets the next try begin at the repeated
    // race.
    mGame.ReachPopUp(300);
    mGame.Confirm();
    return false;
  }

 private:
  static RaceStateEnum State() { return PlayedRace::State(); }
  static void Report(InputEvent::Kind kind, Action action) {
    Input::Report({kind, KeyMappings::Instance()->GetMapping(action)});
  }
  // Now and then he loses patience and shifts at the first light. Four is the number that this
  // file treats as green.
  int ChooseLight() { return mRandom.Range(0, 3) == 0 ? 1 : 4; }
  void HoldPedal(bool holds) {
    // Reports a key event only when the pedal changes, so calling this in each frame doesn't
    // repeat the key.
    if (std::exchange(mHoldsPedal, holds) != holds)
      Report(holds ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, Action::THROTTLE);
  }

  PlayedGame& mGame;
  Random mRandom;
  bool mHoldsPedal = false;
};

TEST(Lessons, NameTheMappedKeysAndWaitForThePlayer) {
  PlayedGame game;
  PlayedLessons lessons(game);
  lessons.Start();
  // Remapped after the start but before a bubble is on display, so the text has to follow the
  // current mapping.
  KeyMappings::Instance()->SetMapping(Action::THROTTLE, Key::Space);
  ASSERT_TRUE(ReachBubble(game));
  EXPECT_TRUE(BubbleNames(Action::THROTTLE)) << BubbleText();
  game.Press("Escape");
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  // Kept so that the same button can be checked again once the race has begun.
  const Ref pauseLook = World::Find("Pause")->Get<HUDHitState>();
  EXPECT_FALSE(pauseLook->IsEnabled()) << "it looks as dead as it is";
  game.Picture("Lesson-throttle");

  ASSERT_TRUE(lessons.Race.DriveTo(RaceStateEnum::race));
  EXPECT_TRUE(pauseLook->IsEnabled());
  ASSERT_TRUE(ReachBubble(game));
  EXPECT_TRUE(BubbleNames(Action::GEAR_UP)) << BubbleText();
  // The comparison is exact on purpose: while the bubble waits for the shift, the car must not
  // move at all in 120 steps.
  const float distance = PlayedRace::Car().DistanceTravelled;
  game.Step(120);
  EXPECT_EQ(PlayedRace::Car().DistanceTravelled, distance);
  game.Picture("Lesson-shift");
  game.Press("RightArrow");
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  EXPECT_EQ(PlayedRace::Car().GearBox.CurrentGear, 2) << "the press that ends the pause is the shift";

  // He does no more, and a lost race leads on as a won one does.
  ASSERT_TRUE(game.ReachPopUp(3000));
  EXPECT_FALSE(RaceResultsTracker::You()->IsWinner);
  game.Picture("Lesson-agent");
  ASSERT_TRUE(lessons.DriveFirst());
  game.Wait(2.2f);
  game.Picture("Lesson-rival");
  ASSERT_TRUE(game.ReachPopUp(1500));
  game.Picture("Lesson-launch");
}

TEST(Lessons, SayOfARedLightThatItIsLate) {
  PlayedGame game;
  PlayedLessons lessons(game);
  lessons.Start();
  ASSERT_TRUE(ReachBubble(game));
  // No release follows, so the pedal stays down through the whole start.
  Input::Report({InputEvent::Kind::KeyDown, KeyMappings::Instance()->GetMapping(Action::THROTTLE)});
  ASSERT_TRUE(lessons.Race.WaitFor(RaceStateEnum::race));
  game.Wait(0.1f);
  CarPhysics& car = *CompetitorManager::Instance()->LocalCompetitor()->CarPhysics;
  // Set between two frames at 2% above the gear's top speed: if that were 50, the car would jump
  // to 51.
  car.Velocity = 1.02f * car.TheoreticalMaxSpeedForThisGear;  // no frame shows it green
  ASSERT_TRUE(ReachBubble(game));
  game.Picture("Lesson-shift-late");
  EXPECT_TRUE(BubbleText().starts_with("Red")) << BubbleText();
}

TEST(Lessons, ArePlayedByMouseAloneAndCountInNoRecord) {
  PlayedGame game;
  PlayedLessons lessons(game, PlayedRace::Mouse);
  lessons.Start();
  ASSERT_TRUE(lessons.DriveBoth());
  EXPECT_TRUE(RaceResultsTracker::You()->IsWinner);
  // Both lessons together leave the counter at one, and no event is booked as completed.
  EXPECT_EQ(Player().TutorialRacesEntered, 1);
  EXPECT_TRUE(Player().EventsCompleted.empty());
}

TEST(Lessons, TheSecondIsRepeatedUntilItIsWonAndItsPopUpsWaitForTheirTurn) {
  PlayedGame game;
  PlayedLessons lessons(game);
  lessons.Start();
  ASSERT_TRUE(lessons.DriveFirst());
  ASSERT_TRUE(lessons.Race.WaitFor(RaceStateEnum::precountdown));
  // This popup comes before the lesson's own, which has to wait and may pause the game only when
  // it is shown itself. The next urgent one is raised while the lesson's popup is up, and that one
  // must return afterwards.
  ShowUrgentPopUp();
  game.Wait(2);
  EXPECT_FALSE(Handover::Pause.isGamePaused) << "nothing would let it go on";
  game.Confirm();
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_TUTORIAL_THROTTLE2_TITLE");
  EXPECT_TRUE(Handover::Pause.isGamePaused);
  ShowUrgentPopUp();
  game.Confirm();
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_TUTORIAL_THROTTLE2_TITLE") << "it comes back";
  // Key and button are both pressed under the popup and let go again, so neither may start the
  // countdown once it is confirmed.
  game.Press("UpArrow");
  game.Tap("throttleButton");
  game.Confirm();
  game.Wait(0.5f);
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::precountdown) << "nobody has a foot on the pedal";
  ASSERT_TRUE(ReachBubble(game));
  game.Picture("Lesson-lights");
  // Remembered because the bubble changes to a reminder of the throttle while he idles, and must
  // change back once he uses the pedal in the countdown.
  const std::string ofLights = BubbleText();
  game.Wait(6);
  EXPECT_TRUE(BubbleNames(Action::THROTTLE)) << "he waits for the race, and the race for him";
  EXPECT_EQ(BubbleManager::Instance()->Messages().size(), 1u);
  ASSERT_TRUE(lessons.Race.DriveTo(RaceStateEnum::countdown));
  EXPECT_TRUE(lessons.Race.DriveUntil([&] { return BubbleText() == ofLights; }));
  ASSERT_LT(PlayedRace::State(), RaceStateEnum::race);

  // He stays in first gear, whatever he is told.
  ASSERT_TRUE(lessons.Race.DriveTo(RaceStateEnum::race));
  ASSERT_TRUE(game.ReachPopUp(600));
  EXPECT_EQ(PopUpTitle(), "TEXT_TUTORIAL_LATESHIFT_TITLE");
  // However many hints come during the race, each is confirmed until a popup finds the race over.
  // That last one stays open for the picture and is confirmed below. The assertion ends the loop
  // if no further popup comes.
  while (PlayedRace::State() == RaceStateEnum::race) {
    game.Confirm();
    ASSERT_TRUE(game.ReachPopUp(3000));
  }
  EXPECT_FALSE(IngameTutorial::Instance()->HaveLessonsEnded());
  game.Picture("Lesson-retry");
  game.Confirm();
  ASSERT_TRUE(game.ReachPopUp(1500));
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_TUTORIAL_THROTTLE2_TITLE");
  EXPECT_TRUE(lessons.DriveSecond());
}

TEST(Lessons, LetALaunchInTheGreenBe) {
  PlayedGame game;
  PlayedLessons lessons(game);
  lessons.Start();
  ASSERT_TRUE(lessons.DriveFirst());
  ASSERT_TRUE(lessons.Race.WaitFor(RaceStateEnum::enter));
  while (PlayedRace::State() < RaceStateEnum::countdown && !HasPopUp()) {
    // Lets go at four lights and presses below that, which keeps the engine about the edge of the
    // green until the countdown.
    const bool isGreen = PlayedRace::Car().GearChangeState().CalculateNumberOfActiveLights().first >= 4;
    Input::Report({isGreen ? InputEvent::Kind::KeyUp : InputEvent::Kind::KeyDown,
                   KeyMappings::Instance()->GetMapping(Action::THROTTLE)});
    game.Step();
  }
  EXPECT_FALSE(HasPopUp());
  game.Wait(0.5f);
  game.Picture("Lesson-green");
}

class SecondLesson : public testing::TestWithParam<int> {};

// The parameter is the beginner's seed. He floors it on the first try and minds the lights on the
// other two; a win skips the tries that are left.
TEST_P(SecondLesson, IsWonByABeginnerWithinThreeTries) {
  PlayedGame game;
  PlayedLessons lessons(game);
  lessons.Start();
  ASSERT_TRUE(lessons.DriveFirst());
  Beginner beginner(game, GetParam());
  EXPECT_TRUE(beginner.Try(true) || beginner.Try(false) || beginner.Try(false));
}

// The end is excluded, so the seeds are 1, 2 and 3.
INSTANTIATE_TEST_SUITE_P(Lessons, SecondLesson, testing::Range(1, 4));

}  // namespace
