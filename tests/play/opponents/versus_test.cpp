// The two rivals face to face, and the way from there into the race and back.
#include "challenger.h"
#include "economy/consumables_manager.h"
#include "engine/kit/sprite.h"
#include "handover/garage.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_results_tracker.h"
#include "screens/online/versus/player_box.h"
#include "support/on_screen.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/cameras/gui_camera.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using State = MultiplayerVersusScreen::ScreenState;
using enum eCarConsumables;

// Looks the part up anew at each call, so it also works after the screen has been rebuilt. The
// versus screen must be open and have a part of that name, as neither is checked.
SceneObject& Part(std::string_view name) {
  return *PlayedOpponents::Versus()->Owner()->FindBelow(name);
}

// A member counts as lit when his icon is tinted pure white. The result follows the order of the
// loop, not the order of hiring, so expectations must name Nitrous before Tyre.
std::vector<eCarConsumables> LitIn(std::string_view box) {
  std::vector<eCarConsumables> lit;
  for (const eCarConsumables member : {EngineTune, Nitrous, Tyre, PRAgent})
    if (Part(box).Get<PlayerBox>()->IconOf(member).Tint == Colours::White) lit.push_back(member);
  return lit;
}

// Takes the number in the list of opponents, not a slot. It returns the info itself and not a
// copy, so a test can change an opponent before his screen is opened. A number beyond the list
// throws.
PlayerInfo& OpponentNumber(size_t number) {
  return *StreakManager::Opponents.at(number)->PlayerReplay->playerInfo;
}

// Goes the whole way by the player's own means, from the map through the league and the list to
// the race and its reward.
TEST(Versus, FromTheMapToTheRewardOfAWinAgainstAReplay) {
  Challenger player;
  ASSERT_TRUE(player.online.EnterMap());
  ASSERT_TRUE(player.online.PressRace());
  ASSERT_TRUE(player.game.Reach(ScreenID::League));
  // Return is pressed until the list is there. The limit of 30 keeps a screen that doesn't react
  // from hanging the test.
  for (int presses = 0; presses < 30 && !PlayedOpponents::List(); ++presses) player.game.Press("Return");
  ASSERT_TRUE(player.opponents.ReachCards());
  // Kept for the end of the test, where his finish time is compared with the result.
  const auto rival = StreakManager::Opponents[3];
  // Noted before the versus screen opens, which must not leave the camera of the interface
  // somewhere else.
  const Vector3 camera = GUICamera::Instance()->Owner()->Position();
  ASSERT_TRUE(player.opponents.Choose(3));
  player.game.Wait(0.5f);
  player.game.Picture("Versus");
  EXPECT_EQ(Part("Player2Box").FindBelow("PlayerNameText")->Get<TextSprite>()->Text,
            ToUpper(OpponentNumber(3).DisplayName));
  EXPECT_TRUE(Part("Player2Box").Get<PlayerBox>()->CarSnapshotSprite->Picture);
  EXPECT_EQ(GUICamera::Instance()->Owner()->Position(), camera);
  // Loading may not begin by itself; it waits until he has pressed the button for the race.
  EXPECT_FALSE(LoadingScreenManager::Instance()->IsReadyToLoad());

  player.game.Play("key Return");
  ASSERT_TRUE(player.game.StepUntil([] { return PlayedOpponents::Versus()->IsReadyToLoad(); }, 20));
  player.game.Picture("Versus-loading");
  ASSERT_TRUE(PlayedRace(player.game).DriveToResult());
  EXPECT_FALSE(PlayedOpponents::Versus());
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::RaceRewards);
  EXPECT_TRUE(RaceResultsTracker::You()->IsWinner);
  // Who is far behind isn't waited for: his time is worked out.
  EXPECT_NEAR(RaceResultsTracker::Them->RaceTime, rival->PlayerReplay->replayData->finishTime, 0.01f);
}

TEST(Versus, ARestartBringsBackTheSameRivalAndTheSameTeam) {
  Challenger player;
  // Must be set before the list is opened, because that is when the opponents are requested.
  player.online.Server.Opponents = ScriptedServer::Fast;
  // Each of the two is hired for a single race, so the first race uses them up. That is what makes
  // the restart below worth testing.
  for (const eCarConsumables member : {Nitrous, Tyre})
    ConsumablesManager::SetupRaceTeamConsumable(member, {.RacesActive = 1}, 0, 0);
  ASSERT_TRUE(player.OpenList());
  ASSERT_TRUE(player.opponents.Choose(0));
  EXPECT_EQ(PopUpTitle(), "TEXT_CONSUMABLES_EXTREME_DIFFICULTY_UPSELL_POPUP_TITLE_0");
  player.game.CloseNotices();
  player.game.Picture("Versus-extreme");
  EXPECT_TRUE(Part("DifficultyPip4").IsActive());
  ASSERT_TRUE(player.opponents.PressRace());
  ASSERT_TRUE(PlayedRace(player.game).DriveToResult());
  // The fast rival has to win here, or the rest would not be about restarting a lost race.
  ASSERT_FALSE(RaceResultsTracker::You()->IsWinner);
  player.game.Step();  // the race is booked
  EXPECT_FALSE(Player().IsConsumableActive(Tyre));

  // With the count at 3 the advice to hire help is not given again, so no pop-up covers the
  // restarted screen.
  Player().Online().MultiplayerConsumableUpsellCount = 3;
  PlayedResults results(player.game);
  ASSERT_TRUE(results.Skip());
  results.PressTile(PlayedResults::Tile::Restart);
  ASSERT_TRUE(player.opponents.ReachVersus());
  EXPECT_EQ(PopUpTitle(), "");
  // Both are lit although their hire ran out with the first race: a restart repeats that race with
  // the team it had.
  EXPECT_THAT(LitIn("Player1Box"), ElementsAre(Nitrous, Tyre));
  EXPECT_TRUE(Part("Player1Box").Get<PlayerBox>()->CarSnapshotSprite->Picture);
  ASSERT_TRUE(player.opponents.PressRace());
  EXPECT_TRUE(PlayedRace(player.game).DriveTo(RaceStateEnum::race));
}

// The versus screen is gone while he is away and is built again when he returns. It must then open
// ready for his input, with its graphic in place, instead of playing the intro a second time.
TEST(Versus, HeComesBackFromTeamAndUpgradesWithoutTheIntro) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  ASSERT_TRUE(player.opponents.Choose(0));
  for (const auto& [button, screen] : {std::pair("HireTeamButton", ScreenID::ConsumableOverview),
                                       std::pair("UpgradeButton", ScreenID::Tuning)}) {
    player.game.Tap(button);
    ASSERT_TRUE(player.game.Reach(screen));
    EXPECT_FALSE(PlayedOpponents::Versus());
    // Express mode belongs to the visit to the tuning screen alone, so it must be off in the
    // overview of the team.
    EXPECT_EQ(Handover::Garage.ExpressMode, screen == ScreenID::Tuning);
    player.game.Wait(1);
    player.game.Picture(screen == ScreenID::Tuning ? "Tuning-trackside" : "ConsumableOverview-trackside");
    player.game.Press("Escape");
    ASSERT_TRUE(PlayedOpponents::Versus());
    EXPECT_EQ(PlayedOpponents::Versus()->CurrentState(), State::PlayerInteraction);
    EXPECT_TRUE(Part("VSGraphic").IsActive());
  }
  ASSERT_TRUE(player.opponents.PressRace());
  EXPECT_TRUE(PlayedRace(player.game).DriveTo(RaceStateEnum::race));
}

TEST(Versus, TheRaceButtonCutsTheIntroShort) {
  Challenger player;
  ASSERT_TRUE(player.OpenList());
  player.opponents.TapCard(0);
  // The button appears while the intro is still running, and the test needs just that moment.
  ASSERT_TRUE(
      player.game.StepUntil([] { return PlayedOpponents::Versus() && Part("RaceButton").IsActive(); }));
  const Ref versus = PlayedOpponents::Versus();
  ASSERT_EQ(versus->CurrentState(), State::Animating);
  player.game.Play("key Return");
  player.game.Step(2);
  // Stands for the intro reaching its end after the button was pressed. The late change must not
  // bring the screen back from loading, or the button could be pressed twice.
  versus->SwitchState(State::PlayerInteraction);
  EXPECT_EQ(versus->CurrentState(), State::PreparingToLoad);
  EXPECT_FALSE(Part("RaceButton").IsActive());
  EXPECT_TRUE(PlayedRace(player.game).DriveTo(RaceStateEnum::race));
}

// Three wins come first, two booked directly and one by Beat, so the choice of slot 1 is for the
// fourth race. Until the lesson is done, the team and the race button are held back.
TEST(Versus, TheRaceTeamIsHiddenUntilItIsTaughtAtTheFourthRace) {
  Challenger player(
      [](PlayerProfile& profile) { profile.Seen().MultiplayerTutorial_VersusRaceTeamCompleted = false; });
  ASSERT_TRUE(player.OpenList());
  // Both opponents get this before their screens are built. Opponent 0 is the one beaten on the
  // way, and opponent 1 the one of the lesson.
  OpponentNumber(0).ConsumableEngine = OpponentNumber(1).ConsumableEngine = 1;
  for (int wins = 0; wins < 2; ++wins) StreakManager::UpdateStreak(true);
  player.Beat(0);
  ASSERT_TRUE(player.opponents.ReachCards());

  ASSERT_TRUE(player.opponents.Choose(1));
  ASSERT_TRUE(player.game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_CREW_TITLE");
  player.game.Confirm();
  player.game.Wait(0.5f);
  player.game.Picture("Versus-team");
  // The lesson shows tyres for the rival, whatever he was given above, and nobody for the player.
  EXPECT_THAT(LitIn("Player2Box"), ElementsAre(Tyre));
  EXPECT_THAT(LitIn("Player1Box"), IsEmpty());
  // He can't race past the lesson: with this button gone, Return takes him to the crew instead.
  EXPECT_FALSE(Part("RaceButton").IsActive());
  EXPECT_EQ(BubbleManager::Instance()->Messages().size(), 2u);

  player.game.Press("Return");
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::CrewProgression);
  // One Return for each step of the conversation, with a limit in case it doesn't end.
  for (int lines = 0; lines < 200 && PlayedGame::CurrentScreen() == ScreenID::CrewProgression; ++lines)
    player.game.Press("Return");
  ASSERT_TRUE(player.game.Reach(ScreenID::ConsumableOverview));
  // The overview takes several presses before someone is hired and he is back, and the pause gives
  // it time to react to each.
  for (int presses = 0; presses < 10 && !PlayedOpponents::Versus(); ++presses) {
    player.game.Wait(0.5f);
    player.game.Press("Return");
  }
  ASSERT_TRUE(player.opponents.ReachVersus());
  player.game.Wait(0.5f);
  player.game.Picture("Versus-hired");
  // Who is hired is left open; it only matters that the team is no longer empty.
  EXPECT_THAT(LitIn("Player1Box"), testing::Not(IsEmpty()));
  EXPECT_TRUE(Part("RaceButton").IsActive());
}

}  // namespace
