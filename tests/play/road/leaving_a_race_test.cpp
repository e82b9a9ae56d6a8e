// Whoever leaves a race, or loses the game in it, finds at the next start what was decided by then: what he has won, once,
// what he has staked, and the story where it was left.
#include <gmock/gmock.h>

#include "career/boost_nitrous.h"
#include "cars/physics/car_physics.h"
#include "economy/race_reward.h"
#include "engine/base/file.h"
#include "engine/base/lists.h"
#include "engine/object/frame.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/hints/intelligent_tutorial_manager.h"
#include "race_scene/hints/race_hint.h"
#include "race_scene/race/race_controller.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/played_story.h"
#include "texts/localisation_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"

namespace {

// Plays a race or a piece of the story up to a chosen moment, ends the game there, and starts it
// again on the same computer to see what the player has kept. Sums that the later start must know
// go through small files in the data folder. The order of the moments carries meaning, for the
// tests compare them: what comes after Driving is decided, what comes after Beaten is won. A plain
// race is checked at one new start, a rematch for a boss's car at two, and the story at a whole
// row of them.
ENUM(Moment, Countdown, Driving, GivenUp, Beaten, AtTheLine, RollingOut, Results)

// Unless he is beaten, he leads: at the line, his opponent is still on his way.
bool DriveTo(PlayedRace& race, Moment when) {
  // GivenUp stops where Driving does, and the giving up is left to the caller. Beaten and
  // RollingOut wait for the same state too; there only the lead tells them apart, -2 against 2.
  // The answer is false if the race never begins or the moment never comes.
  return race.WaitFor(RaceStateEnum::enter) && race.DriveLeadingBy(when == Moment::Beaten ? -2 : 2, [when] {
    switch (when) {
      case Moment::Countdown:
        return PlayedRace::State() == RaceStateEnum::countdown;
      case Moment::Driving:
      case Moment::GivenUp:
        return PlayedRace::State() == RaceStateEnum::race;
      case Moment::AtTheLine:
        return RaceController::Instance()->HasHumanTimeBeenSet();
      case Moment::Beaten:
      case Moment::RollingOut:
        return PlayedRace::State() == RaceStateEnum::end;
      case Moment::Results:
        return PlayedGame::CurrentScreen() == ScreenID::RaceRewards;
    }
  });
}

// Kept in a file of its own beside the player's data, so that what the next start expects doesn't
// come from the profile that is being tested.
void Note(const char* what, int value) {
  EXPECT_TRUE(WriteFile(Format("{0}/{1}", DataFolder(), what), std::to_string(value)));
}
// A note that was never written reads as 0. When the first start fails before its notes, the
// checks after it therefore fail as well, as a mere consequence.
int Noted(const char* what) {
  return std::stoi(ReadFile(Format("{0}/{1}", DataFolder(), what)).value_or("0"));
}

// The computer belongs to the test and outlives each game that runs on it; what a later game finds
// there is what an earlier one has stored.
class LeavingARace : public testing::TestWithParam<std::tuple<Moment, Ending>> {
 protected:
  Computer computer;
};

// The ending comes first, as in DiesBeaten. GoogleTest wants each name only once within an
// instantiation, and the pair sees to that.
std::string NameOf(const testing::TestParamInfo<std::tuple<Moment, Ending>>& leaving) {
  return EnumName(std::get<Ending>(leaving.param)) + EnumName(std::get<Moment>(leaving.param));
}
// Six moments by two endings make twelve races. GivenUp is left out, since it means something only
// where the window's button asks a question first; the rematch adds it by itself.
const auto kAllWays =
    testing::Combine(testing::Values(Moment::Countdown, Moment::Driving, Moment::Beaten, Moment::AtTheLine,
                                     Moment::RollingOut, Moment::Results),
                     testing::Values(Ending::ClosesWindow, Ending::Dies));

TEST_P(LeavingARace, KeepsWhatIsWonFromTheLineOnAndGivesItUpBefore) {
  const auto [when, how] = GetParam();
  // Countdown and Driving are undecided, Beaten is decided but not won, and the three moments
  // after it are both. A new moment has to be put in its right place in the enum, or these two
  // lines judge it wrongly.
  const bool isDecided = when > Moment::Driving, isWon = when > Moment::Beaten;
  // To close the window while driving counts as giving up, and uses up a tuned race. If the game
  // dies at the same moment, it costs him nothing.
  const bool isGivenUp = when == Moment::Driving && how == Ending::ClosesWindow;
  constexpr int kTunedRaces = 3;
  computer.Run(
      [when = when, isDecided](PlayedGame& game) {
        PlayedRace race(game);
        const RaceEventData& event = race.FirstLadderRace();
        race.TakeCarLike(event);
        race.Start(event);
        Player().MechanicTuningRacesRemaining = kTunedRaces;
        // Read before the drive, so that whatever the race pays comes on top of it.
        const int cash = Player().GetCurrentCash();
        ASSERT_TRUE(DriveTo(race, when));
        // His own time stands, yet the race still runs for his opponent. The game ends before the
        // state has changed, and the win must count all the same.
        if (when == Moment::AtTheLine) EXPECT_EQ(PlayedRace::State(), RaceStateEnum::race);
        // Worked out while the tracker still holds his results. A lost race counts too, with
        // whatever RaceReward finds for it; an undecided one leaves the cash as it was.
        Note("cash", cash + (isDecided ? RaceReward::Of(event, *RaceResultsTracker::You()).TotalCash() : 0));
        Note("event", event.EventID);
      },
      how);
  // This second game isn't handed to Run but lives to the end of the test, so that the checks
  // below can ask its player.
  PlayedGame game(computer);
  ASSERT_TRUE(game.ReachHome());
  EXPECT_EQ(IsAmong(Noted("event"), Player().EventsCompleted), isWon);
  // The flag is compared as a number: one win or none. A win that was counted again at the new
  // start would make 2, and fail.
  EXPECT_EQ(Player().RacesWon, isWon);
  EXPECT_EQ(Player().GetCurrentCash(), Noted("cash"));
  // Three races less one make 2 when it was decided or given up; otherwise all 3 are left. The two
  // reasons are joined by "or", so that they never take more than one.
  EXPECT_EQ(Player().MechanicTuningRacesRemaining, kTunedRaces - (isDecided || isGivenUp));
}

INSTANTIATE_TEST_SUITE_P(By, LeavingARace, kAllWays, &NameOf);

// ---- The race for a boss's car

const std::string& BossesCar(eCarTier tier) {
  // The prize is the very car that the opponent drives in the challenge, so the tests needn't name
  // it.
  return BoostNitrous::GetChallengeRaceForTier(tier)->AICar;
}

// Somebody at home, who has beaten the boss of this tier; the boss comes with the way to the garage.
Computer& StoreChallenged(Computer& computer, eCarTier tier) {
  // The function both asks and prepares: it says no until the tier's final boss event is among the
  // completed ones, and only then changes the player and says yes.
  return computer.StoreCareerUntil([=](PlayerProfile& player) {
    if (!IsAmong(BossEvents::FinalBossEvents[static_cast<size_t>(tier)], player.EventsCompleted))
      return false;
    // The challenges of all lower tiers are marked as finished, so that none of them is still open
    // beside this one. For a tier of value 0 there is nothing to mark.
    for (int before = 0; before < static_cast<int>(tier); ++before)
      player.SetBossChallengeState(static_cast<eCarTier>(before), BossChallengeStateEnum::FINISHED);
    return true;
  });
}

// Ends at the first screen that isn't home, whichever it is. Which one it should have been is for
// the caller to check.
bool GoOn(PlayedGame& game) {
  if (!game.ReachHome()) return false;
  game.Press("Return");
  return game.StepUntil([] { return PlayedGame::CurrentScreen() != ScreenID::Home; });
}

// Asking is itself a press of the button: whoever listens may set the flag to false to keep the
// window open, and then puts a question to the player. If nobody objects, it stays true.
bool ClosesAtOnce() {
  bool closes = true;
  Window::CloseButton(closes);
  return closes;
}

// A failed ASSERT leaves only this function, not the test that called it.
void GiveUpByTheWindowsButton(PlayedGame& game) {
  EXPECT_FALSE(ClosesAtOnce());
  ASSERT_TRUE(game.ReachPopUp());
  game.Confirm();
}

// A suite of its own, so that it can also be run with GivenUp, which the plain race above doesn't
// handle.
class LeavingARematch : public LeavingARace {};

TEST_P(LeavingARematch, IsLosingOnlyForWhoWasBeatenOrGaveUp) {
  const auto [when, how] = GetParam();
  StoreChallenged(computer, eCarTier::TIER_1);
  computer.Run(
      [when = when](PlayedGame& game) {
        ASSERT_TRUE(GoOn(game));
        ASSERT_TRUE(PlayedStory(game).AcceptRematch());
        // Noted once he has accepted and before he drives. The later starts measure the stake
        // against this sum, so it must not have been taken by now.
        Note("gold", Player().GetCurrentGold());
        PlayedRace race(game);
        ASSERT_TRUE(DriveTo(race, when));
        if (when == Moment::GivenUp) GiveUpByTheWindowsButton(game);
        // Only Driving goes on to the check of minimising; for the other moments the game ends
        // right here.
        if (when != Moment::Driving) return;
        Frame::SetPaused(true);  // he only minimises it
        Frame::SetPaused(false);
        // One step gives the game the chance to act on the pause before the gold is compared.
        game.Step();
        EXPECT_EQ(Player().GetCurrentGold(), Noted("gold"));
        EXPECT_FALSE(BoostNitrous::TierBossChallengeFinished(eCarTier::TIER_1));
      },
      how);

  const bool isWon = when > Moment::Beaten;
  // Countdown and Driving are in neither group. Unlike in a plain race, closing the window while
  // driving costs nothing here, because he hasn't said yes to the question.
  const bool isLost = when == Moment::GivenUp || when == Moment::Beaten;
  // The second start shows that nothing is settled twice: a lost stake must be missing once, not
  // two times, and the result must not be told again.
  for (const bool isFirstStart : {true, false})
    computer.Run([=](PlayedGame& game) {
      ASSERT_TRUE(GoOn(game));
      const int stake = BoostNitrous::GetGoldPunishmentFromTierBossRace(eCarTier::TIER_1);
      EXPECT_EQ(Player().GetCurrentGold(), Noted("gold") - (isLost ? stake : 0));
      EXPECT_EQ(Player().IsCarOwned(BossesCar(eCarTier::TIER_1)), isWon);
      const ScreenKey shown = VexaScreenManager::Instance()->PeekScreen();
      // As long as nothing is decided, the offer stands, at the first start and at the second.
      if (!isWon && !isLost) {
        EXPECT_EQ(shown, ScreenID::HighStakesChallenge) << "he has not had his try";
      } else if (isFirstStart) {
        // An ASSERT, since the taps below make sense on this screen only.
        ASSERT_EQ(shown, ScreenID::HighStakesFinished);
        game.Wait(1);
        game.Picture(isWon ? "HighStakesFinished-won-later" : "HighStakesFinished-closed");
        EXPECT_EQ(TextOf(LiveScreen(), "Title"),
                  ToUpper(LocalisationManager::Translate(isWon ? "TEXT_HIGHSTAKES_PLAYERWON_TITLE"
                                                               : "TEXT_HIGHSTAKES_PLAYERLOST_TITLE")));
        // With this press he has taken note of the result, which is why the second start is
        // expected to lead straight to the workshop.
        game.Tap("BlueButton");
        EXPECT_TRUE(game.Reach(ScreenID::Workshop));
      } else {
        EXPECT_EQ(shown, ScreenID::Workshop);
      }
    });
}

INSTANTIATE_TEST_SUITE_P(By, LeavingARematch, kAllWays, &NameOf);
// His yes must hold even if the game dies right after it. The prefix differs from the one above,
// as two instantiations of a suite need different names.
INSTANTIATE_TEST_SUITE_P(AfterHisYesBy, LeavingARematch,
                         testing::Combine(testing::Values(Moment::GivenUp),
                                          testing::Values(Ending::ClosesWindow, Ending::Dies)),
                         &NameOf);

class Rematch : public testing::Test {
 protected:
  // If one of these steps fails, GoogleTest skips the body of the test. Each test begins in the
  // countdown, when the race doesn't run yet.
  void SetUp() override {
    ASSERT_TRUE(GoOn(game));
    ASSERT_TRUE(PlayedStory(game).AcceptRematch());
    ASSERT_TRUE(DriveTo(race, Moment::Countdown));
  }
  // With too few revs, of which he hears. The hint offers to begin the race anew.
  bool LaunchBadly() { return race.WaitFor(RaceStateEnum::race) && game.ReachPopUp(180); }

  // The order of these three matters: the career must be stored before the game starts from it,
  // and the race needs the game.
  Computer computer;
  PlayedGame game{StoreChallenged(computer, eCarTier::TIER_1)};
  PlayedRace race{game};
};

TEST_F(Rematch, IsGivenUpByTheWindowsButtonOnlyAfterAQuestion) {
  EXPECT_TRUE(ClosesAtOnce()) << "nothing is lost yet";
  ASSERT_TRUE(LaunchBadly());
  // The second press finds the first one still unanswered, and must not be taken for a yes.
  for (int press = 0; press < 2; ++press) EXPECT_FALSE(ClosesAtOnce());
  ASSERT_TRUE(game.ReachPopUp());
  // Read while the question is shown. Further down it must be equal to the last digit, for the car
  // may not move until he really drives on.
  const float driven = PlayedRace::Car().DistanceTravelled;
  game.Wait(1);
  game.Picture("PopUp-leave-stake");
  game.Cancel();
  // The button is pressed and let go, but its effect is still to come. The window's button gets in
  // between and has to ask all the same.
  game.Play("press ResumeButton\n+6 release");
  EXPECT_FALSE(ClosesAtOnce()) << "before that press has acted";
  ASSERT_TRUE(game.ReachPopUp());
  game.Cancel();
  EXPECT_EQ(PlayedRace::Car().DistanceTravelled, driven);
  game.Tap("ResumeButton");
  ASSERT_TRUE(race.DriveLeadingBy(2, [] { return RaceController::Instance()->HasHumanTimeBeenSet(); }));
  // From the moment his own time stands, nothing can be lost by closing, so no question is asked.
  EXPECT_TRUE(ClosesAtOnce()) << "it is decided";
}

TEST_F(Rematch, CanStillBeginAnewWhenHeDrivesOnAfterTheQuestion) {
  ASSERT_TRUE(LaunchBadly());
  const std::string hint = PopUpBody();
  // By the button, by either key, and by the button with Escape hard upon it, where two wishes to
  // go on meet.
  for (const char* goesOn : {"press ResumeButton\n+6 release", "key Escape", "key Return",
                             "press ResumeButton\n+6 release\n+1 key Escape"}) {
    SCOPED_TRACE(goesOn);
    EXPECT_FALSE(ClosesAtOnce());
    ASSERT_TRUE(game.ReachPopUp());
    game.Cancel();
    // After a no, the hint must not come back by itself, but only once he goes on.
    EXPECT_FALSE(game.ReachPopUp()) << "the race still stands, and he may want to look at it";
    game.Play(goesOn);
    ASSERT_TRUE(game.ReachPopUp());
    EXPECT_EQ(PopUpBody(), hint);
    // Taken when the hint is back. A second later it must be unchanged, or the race would run on
    // unseen.
    const float driven = PlayedRace::Car().DistanceTravelled;
    game.Wait(1);
    EXPECT_EQ(PlayedRace::Car().DistanceTravelled, driven) << "the race runs beneath the hint";
  }
  const char* name = RaceHints::LowRevsAtStart.Name;
  // The hint has been on screen five times by now, once at the launch and once in each of the four
  // rounds, but it counts as one.
  EXPECT_EQ(IntelligentTutorialManager::GetIntelligentTutorialUsage(name).TriggerCount, 1);
  // A yes to the hint takes the race back to its beginning, from where it can be driven to the
  // end.
  game.Confirm();
  EXPECT_EQ(PlayedRace::State(), RaceStateEnum::enter);
  EXPECT_TRUE(race.DriveTo(RaceStateEnum::end));
}

// ---- The story

// What he does with one start of the game, from home on, and where he closes it.
struct Sitting {
  const char* Name;
  // Called when the game has just left home, so it begins on the screen where the story goes on.
  // The window closes as soon as it returns.
  std::function<void(PlayedGame&, PlayedStory&)> Play;
};

class LeavingTheStory : public testing::Test {
 protected:
  // He has won the last race against the boss of this tier, and closes the window at its results.
  void BeatBoss(int tier) {
    // The boss's races begin at index 4 of the group, so bossRace(1) is the sixth entry and
    // bossRace(2) the seventh. With too short a list, at() throws.
    const auto bossRace = [=](size_t race) -> const RaceEventData& {
      const RaceEventDatabaseData& career = *RaceEventDatabase::Instance().EventData();
      return career.GetTierEvents(static_cast<eCarTier>(tier))
          ->CrewBattleEvents.FirstGroup()
          ->RaceEvents.at(4 + race);
    };
    // The career is stored up to the race before the last; the last one is really driven, so that
    // the game itself records the win.
    computer.StoreCareerUntil(
        [=](PlayerProfile& player) { return IsAmong(bossRace(1).EventID, player.EventsCompleted); });
    computer.Run([=](PlayedGame& game) {
      PlayedRace race(game);
      race.FirstLadderRace();
      for (int before = 0; before < tier; ++before)
        Player().SetBossChallengeState(static_cast<eCarTier>(before), BossChallengeStateEnum::FINISHED);
      race.Start(bossRace(2));
      ASSERT_TRUE(DriveTo(race, Moment::Results));
      ASSERT_TRUE(PlayedResults(game).Skip());
    });
  }
  void Continue(const std::vector<Sitting>& sittings) {
    // Each sitting takes two starts, so five of them make ten. The first shows that merely seeing
    // a screen doesn't count as having been through it.
    for (const Sitting& sitting : sittings) {
      SCOPED_TRACE(sitting.Name);
      // At first the game dies as soon as he sees where he is.
      computer.Run([](PlayedGame& game) { EXPECT_TRUE(GoOn(game)); }, Ending::Dies);
      computer.Run([&](PlayedGame& game) {
        ASSERT_TRUE(GoOn(game));
        PlayedStory story(game);
        sitting.Play(game, story);
      });
    }
  }

  Computer computer;
};

// Takes a story that it doesn't use, to fit the signature of Sitting::Play.
void HasNothingMoreToTell(PlayedGame& game, PlayedStory&) {
  EXPECT_TRUE(game.Reach(ScreenID::Workshop));
}

TEST_F(LeavingTheStory, GoesOnWhereItWasLeft) {
  BeatBoss(0);
  Continue({{"a few words",
             [](PlayedGame& game, PlayedStory& story) {
               ASSERT_TRUE(story.WaitForButton());
               game.Picture("CrewProgression-next-start");
               story.PressButton();
             }},
            {"the whole scene",
             [](PlayedGame& game, PlayedStory& story) {
               EXPECT_TRUE(story.ReadToTheEnd());
               // Each sitting has a PlayedStory of its own, so these four were all heard in this
               // one: the scene has begun anew after the few words before.
               EXPECT_EQ(story.Heard.size(), 4u);
               EXPECT_TRUE(game.Reach(ScreenID::TierUnlocked));
             }},
            {"the new tier",
             [](PlayedGame& game, PlayedStory&) {
               // He saw this screen in the last sitting but didn't press its button, so it has to
               // come again.
               ASSERT_TRUE(game.Reach(ScreenID::TierUnlocked));
               game.Wait(3);
               game.Tap("ContinueButton");
               EXPECT_TRUE(game.Reach(ScreenID::HighStakesChallenge));
             }},
            {"the rematch", [](PlayedGame&, PlayedStory& story) { EXPECT_TRUE(story.DeclineRematch()); }},
            {"the garage", &HasNothingMoreToTell}});
}

TEST_F(LeavingTheStory, SkipsNothingOfTheEnding) {
  BeatBoss(4);
  Continue({{"nineteen pages",
             [](PlayedGame& game, PlayedStory& story) {
               EXPECT_TRUE(story.ReadToTheEnd());
               EXPECT_EQ(story.Heard.size(), 19u);
               EXPECT_TRUE(game.Reach(ScreenID::HighStakesChallenge));
             }},
            {"the last stake",
             [](PlayedGame& game, PlayedStory& story) {
               ASSERT_TRUE(story.AcceptRematch());
               PlayedRace race(game);
               // Driving is far enough, as the yes to the question is given in the next line.
               ASSERT_TRUE(DriveTo(race, Moment::Driving));
               GiveUpByTheWindowsButton(game);
             }},
            {"what it has cost",
             [](PlayedGame& game, PlayedStory&) {
               // Checked without waiting, since GoOn has already brought him to the first screen
               // after home.
               ASSERT_EQ(VexaScreenManager::Instance()->PeekScreen(), ScreenID::HighStakesFinished);
               game.Tap("BlueButton");
               EXPECT_TRUE(game.Reach(ScreenID::Credits));
             }},
            {"the last picture, and a few names",
             [](PlayedGame& game, PlayedStory&) {
               ASSERT_EQ(game.CurrentScreen(), ScreenID::Credits);
               // He leaves in the midst of the credits. They count as seen nevertheless, for the
               // next start leads to the workshop.
               game.Wait(20);
             }},
            {"the garage", &HasNothingMoreToTell}});
}

}  // namespace
