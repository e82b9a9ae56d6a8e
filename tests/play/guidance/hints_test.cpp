/*
 * Drives races badly on purpose and checks when a hint appears, what it stops and when it stays
 * away. A test starts a race with one hint's count set to zero, makes the mistake through keys or
 * by not driving, and then reads the popup, the bubbles, the pause flags and the race state. Hints
 * as popups pause the race, and some restart it; hints as bubbles leave it running. The counts
 * belong to the player's progress and outlive a restart, which the tests rely on.
 */
#include "cars/physics/car_physics.h"
#include "engine/input/input.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "race_scene/effects/nitrous_flames.h"
#include "race_scene/hints/intelligent_tutorial_manager.h"
#include "race_scene/hints/race_hint.h"
#include "race_scene/race/race_controller.h"
#include "screens/results/adhoc_tutorials.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/system_screens.h"

namespace {

class Hints : public testing::Test {
 protected:
  // He has heard all but this one.
  void StartRace(const RaceHint* open, int nitrousLevel = 0) {
    race.TakeCarLike(race.FirstLadderRace(), nitrousLevel);
    race.Start(race.FirstLadderRace());
    // Reset after the race has been set up, so that the count starts from zero here. With null no
    // count is touched.
    if (open) Shown(*open) = 0;
  }
  // A reference into the stored usage, so that tests can set the count as well as read it.
  static int& Shown(const RaceHint& hint) {
    return IntelligentTutorialManager::GetIntelligentTutorialUsage(hint.Name).TriggerCount;
  }
  // Reports just the change: the key counts as held until it is reported up.
  static void HoldPedal(bool holds) {
    Input::Report({holds ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, Key::UpArrow});
  }
  static size_t Bubbles() { return BubbleManager::Instance()->Messages().size(); }
  void Restart() {
    RaceController::Instance()->ResetRace();
    game.Step(2);
  }

  PlayedGame game;
  PlayedRace race{game};
};

TEST_F(Hints, OverRevvingStopsTheRaceAndRestartsItTwice) {
  StartRace(&RaceHints::RevvingTooMuch);
  // Never let go, so every restart makes the same mistake again. The third start gets no popup and
  // the race goes on.
  HoldPedal(true);
  for (int shown = 1; shown <= 2; ++shown) {
    ASSERT_TRUE(game.ReachPopUp(1500));
    EXPECT_TRUE(Handover::Pause.isGamePaused);
    EXPECT_EQ(Shown(RaceHints::RevvingTooMuch), shown);
    game.Picture("Hint-over-revving");
    game.Confirm();
    game.Wait(0.2f);
    EXPECT_LT(PlayedRace::State(), RaceStateEnum::race);
  }
  EXPECT_FALSE(game.ReachPopUp(600));
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::race);
}

TEST_F(Hints, TooFewRevsAreFeltFirstAndThenExplained) {
  StartRace(&RaceHints::LowRevsAtStart);
  // From here on nobody drives, so the car creeps away with too few revs, and the popup comes
  // about a second and a half later.
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  ASSERT_TRUE(game.ReachPopUp(600));
  EXPECT_NEAR(PlayedRace::Car().SpeedMileStoneTimer.CurrentTime(), 1.5f, 0.1f);
  game.Confirm();
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::enter);
  // This start is driven well, so the count must still be 1 at the end.
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::end));
  EXPECT_EQ(Shown(RaceHints::LowRevsAtStart), 1) << "a good launch hears nothing";
}

TEST_F(Hints, ThePedalIsPointedAtOnceWhenNothingHappens) {
  StartRace(&RaceHints::NotPressingThrottle);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  // Nothing at 4.8 seconds and a bubble at 5.2, so the limit lies between them.
  game.Wait(4.8f);
  EXPECT_EQ(Bubbles(), 0u);
  game.Wait(0.4f);
  EXPECT_EQ(Bubbles(), 1u);
  EXPECT_TRUE(Handover::Pause.disablePause);

  // Frames without a step: the pedal is seen before the countdown begins.
  race.FramesASecond = 1000;
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  EXPECT_EQ(Shown(RaceHints::NotPressingThrottle), 1);
  EXPECT_FALSE(Handover::Pause.disablePause);
}

TEST_F(Hints, AnEarlyShiftPausesTheRaceUntilTheSecondCrewMemberIsBeaten) {
  StartRace(&RaceHints::GearTooEarly, 1);
  // Waits for second gear and for the end of that shift, then shifts again at once, far too soon
  // for the engine.
  const auto shiftEarly = [&] {
    EXPECT_TRUE(race.DriveTo(RaceStateEnum::race));
    EXPECT_TRUE(race.DriveUntil([] { return PlayedRace::Car().GearBox.CurrentGear == 2; }));
    game.StepUntil([] { return !PlayedRace::Car().GearBox.IsGearShifting(); });
    game.Press("RightArrow");
  };
  shiftEarly();
  ASSERT_TRUE(HasPopUp());
  game.Picture("Hint-early-shift");
  ASSERT_FALSE(PlayedRace::Car().HasUsedNitrous);
  // Nitrous pressed while the hint is open must be swallowed, not saved up for when the race goes
  // on.
  game.Press("DownArrow");
  game.Confirm();
  EXPECT_FALSE(PlayedRace::Car().HasUsedNitrous) << "it was pressed under the hint";
  EXPECT_FALSE(Handover::Pause.isGamePaused);
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::race);

  Restart();
  const auto& crew =
      RaceEventDatabase::Instance().EventData()->Tier1.CrewBattleEvents.FirstGroup()->RaceEvents;
  // The check comes before each victory: with none and with one beaten the answer is still no.
  // After the second the same early shift brings no hint.
  for (const size_t member : {0, 1}) {
    EXPECT_FALSE(IntelligentTutorialManager::HasCrewMember2BeenDefeated());
    Player().EventsCompleted.push_back(crew[member].EventID);
  }
  shiftEarly();
  EXPECT_FALSE(HasPopUp());
}

TEST_F(Hints, WhatIsMoreUrgentOnlyPutsOneOffUnlessTheRaceBeginsAnew) {
  StartRace(&RaceHints::LowRevsAtStart);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  ASSERT_TRUE(game.ReachPopUp(600));
  const std::string hint = PopUpBody();
  // Puts an urgent popup over the hint, makes sure that the car stands still under it, and closes
  // it again.
  const auto interrupt = [&] {
    ASSERT_TRUE(
        PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp"), PopUpPriority::SystemUrgent));
    const float driven = PlayedRace::Car().DistanceTravelled;
    game.Wait(1);
    EXPECT_EQ(PlayedRace::Car().DistanceTravelled, driven);
    game.Play("tap CancelButton");
  };
  interrupt();
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_EQ(PopUpBody(), hint);

  // This time the hint is put off as before, but the loss of focus opens the pause screen first.
  // The hint must not come up over it, and a restart drops it for good.
  interrupt();
  ASSERT_TRUE(game.StepUntil([] { return !Handover::Pause.isGamePaused; }));
  Frame::SetFocus(false);  // a frame before the hint would be back
  ASSERT_TRUE(game.Reach(ScreenID::Pause));
  EXPECT_FALSE(game.ReachPopUp());
  game.Tap("RestartButton");
  EXPECT_FALSE(game.ReachPopUp()) << "the bad start is over";
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::end));
  EXPECT_EQ(Shown(RaceHints::LowRevsAtStart), 1);
}

TEST_F(Hints, NitrousIsPointedAtAfterFourRacesWithoutIt) {
  StartRace(&RaceHints::NotUsingNitrous, 1);
  Player().RacesEntered = 10;
  // A reference, so the later checks see the profile's current value.
  int& unused = Player().Seen().TutorialNitrousNumConsecutiveRacesNitrousUnusedFor;
  unused = 3;
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  EXPECT_EQ(Bubbles(), 0u);
  // The reset ends a race without nitrous, so 3 becomes 4. The next race then shows the bubble and
  // the count starts again from 0.
  Restart();
  EXPECT_EQ(unused, 4);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  EXPECT_EQ(Bubbles(), 1u);
  EXPECT_EQ(unused, 0);
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().HasUsedNitrous; }));
  game.Wait(0.5f);
  EXPECT_EQ(Bubbles(), 0u);
}

TEST_F(Hints, NitrousIsIntroducedUntilARaceWithItWasDriven) {
  StartRace(nullptr, 1);
  Player().Seen().HasSeenNitrousTutorial = false;
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::enter));
  AdhocTutorials::Level5NitrousTutorialPopup();
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  game.Wait(0.1f);
  EXPECT_FALSE(Handover::Pause.isGamePaused) << "another popup is in its way";
  game.Confirm();
  EXPECT_TRUE(PopUpManager::Instance()->CurrentPopUpMatchesID(PopUpID::NitrousTutorial));
  EXPECT_TRUE(Handover::Pause.isGamePaused);
  // Leaving before nitrous was used doesn't count as having learnt it, so the next race has to
  // introduce it again.
  RaceController::Instance()->BackToFrontend();
  ASSERT_TRUE(race.ReachFrontend());
  EXPECT_FALSE(Player().Seen().HasSeenNitrousTutorial);

  game.Wait(1);
  race.IsBeginner = true;
  race.Start(race.FirstLadderRace());
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  ASSERT_TRUE(game.ReachPopUp());
  game.Picture("Lesson-nitrous-agent");
  game.Confirm();
  game.Wait(2);
  EXPECT_EQ(Bubbles(), 1u);
  game.Picture("Lesson-nitrous");
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::countdown));
  // After a restart the agent's popup isn't repeated, but the bubble comes back until nitrous is
  // used.
  Restart();
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::precountdown));
  game.Wait(2);
  EXPECT_FALSE(HasPopUp()) << "the agent has said it";
  EXPECT_EQ(Bubbles(), 1u);
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::Car().HasUsedNitrous; }));
  game.Wait(0.15f);
  game.Picture("Race-nitrous-ignition");
  game.Wait(0.6f);
  game.Picture("Race-nitrous");
  EXPECT_TRUE(World::Find("vfx_Nitrous(Clone)/Player")->Get<NitrousFlames>()->IsBurning());
  EXPECT_EQ(Bubbles(), 0u);
  EXPECT_TRUE(Player().Seen().HasSeenNitrousTutorial);
}

}  // namespace
