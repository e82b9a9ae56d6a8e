// The two rivals face to face, and the way from there into the race and back.
#include "economy/consumables_manager.h"
#include "engine/kit/sprite.h"
#include "handover/garage.h"
#include "online_player.h"
#include "race/race_results_tracker.h"
#include "screens/online/versus/player_box.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "ui/bubbles/bubble_manager.h"
#include "ui/cameras/gui_camera.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using State = MultiplayerVersusScreen::ScreenState;
using enum eCarConsumables;

SceneObject& Part(std::string_view name) {
  return *PlayedOpponents::Versus()->Owner()->FindBelow(name);
}

std::vector<eCarConsumables> LitIn(std::string_view box) {
  std::vector<eCarConsumables> lit;
  for (const eCarConsumables member : {EngineTune, Nitrous, Tyre, PRAgent})
    if (Part(box).Get<PlayerBox>()->IconOf(member).Tint == Colours::White) lit.push_back(member);
  return lit;
}

PlayerInfo& OpponentNumber(size_t number) {
  return *StreakManager::Opponents.at(number)->PlayerReplay->playerInfo;
}

TEST(Versus, FromTheMapToTheRewardOfAWinAgainstAReplay) {
  OnlinePlayer player;
  ASSERT_TRUE(player.Online.EnterMap());
  ASSERT_TRUE(player.Online.PressRace());
  ASSERT_TRUE(player.Game.Reach(ScreenID::League));
  for (int presses = 0; presses < 30 && !PlayedOpponents::List(); ++presses) player.Game.Press("Return");
  ASSERT_TRUE(player.Opponents.ReachCards());
  const auto rival = StreakManager::Opponents[3];
  const Vector3 camera = GUICamera::Instance()->Owner()->Position();
  ASSERT_TRUE(player.Opponents.Choose(3));
  player.Game.Wait(0.5f);
  player.Game.Picture("Versus");
  EXPECT_EQ(Part("Player2Box").FindBelow("PlayerNameText")->Get<TextSprite>()->Text,
            ToUpper(OpponentNumber(3).DisplayName));
  EXPECT_TRUE(Part("Player2Box").Get<PlayerBox>()->CarSnapshotSprite->Picture);
  EXPECT_EQ(GUICamera::Instance()->Owner()->Position(), camera);
  EXPECT_FALSE(LoadingScreenManager::Instance()->IsReadyToLoad());

  player.Game.Play("key Return");
  ASSERT_TRUE(player.Game.StepUntil([] { return PlayedOpponents::Versus()->IsReadyToLoad(); }, 20));
  player.Game.Picture("Versus-loading");
  ASSERT_TRUE(PlayedRace(player.Game).DriveToResult());
  EXPECT_FALSE(PlayedOpponents::Versus());
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::RaceRewards);
  EXPECT_TRUE(RaceResultsTracker::You()->IsWinner);
  EXPECT_NEAR(RaceResultsTracker::Them->RaceTime, rival->PlayerReplay->replayData->finishTime, 0.001f);
}

TEST(Versus, ARestartBringsBackTheSameRivalAndTheSameTeam) {
  OnlinePlayer player;
  player.Online.Server.Opponents = ScriptedServer::Fast;
  for (const eCarConsumables member : {Nitrous, Tyre})
    ConsumablesManager::SetupRaceTeamConsumable(member, {.RacesActive = 1}, 0, 0);
  ASSERT_TRUE(player.OpenList());
  ASSERT_TRUE(player.Opponents.Choose(0));
  EXPECT_EQ(PopUpTitle(), "TEXT_CONSUMABLES_EXTREME_DIFFICULTY_UPSELL_POPUP_TITLE_0");
  player.Game.CloseNotices();
  player.Game.Picture("Versus-extreme");
  EXPECT_TRUE(Part("DifficultyPip4").IsActive());
  ASSERT_TRUE(player.Opponents.PressRace());
  ASSERT_TRUE(PlayedRace(player.Game).DriveToResult());
  ASSERT_FALSE(RaceResultsTracker::You()->IsWinner);
  EXPECT_FALSE(Player().IsConsumableActive(Tyre));

  Player().MultiplayerConsumableUpsellCount = 3;
  PlayedResults results(player.Game);
  ASSERT_TRUE(results.Skip());
  results.PressTile(PlayedResults::Tile::Restart);
  ASSERT_TRUE(player.Opponents.ReachVersus());
  EXPECT_EQ(PopUpTitle(), "");
  EXPECT_THAT(LitIn("Player1Box"), ElementsAre(Nitrous, Tyre));
  EXPECT_TRUE(Part("Player1Box").Get<PlayerBox>()->CarSnapshotSprite->Picture);
  ASSERT_TRUE(player.Opponents.PressRace());
  EXPECT_TRUE(PlayedRace(player.Game).DriveTo(RaceStateEnum::race));
}

TEST(Versus, HeComesBackFromTeamAndUpgradesWithoutTheIntro) {
  OnlinePlayer player;
  ASSERT_TRUE(player.OpenList());
  ASSERT_TRUE(player.Opponents.Choose(0));
  for (const auto& [button, screen] : {std::pair("HireTeamButton", ScreenID::ConsumableOverview),
                                       std::pair("UpgradeButton", ScreenID::Tuning)}) {
    player.Game.Tap(button);
    ASSERT_TRUE(player.Game.Reach(screen));
    EXPECT_FALSE(PlayedOpponents::Versus());
    EXPECT_EQ(Handover::Garage.ExpressMode, screen == ScreenID::Tuning);
    player.Game.Wait(1);
    player.Game.Picture(screen == ScreenID::Tuning ? "Tuning-trackside" : "ConsumableOverview-trackside");
    player.Game.Press("Escape");
    ASSERT_TRUE(PlayedOpponents::Versus());
    EXPECT_EQ(PlayedOpponents::Versus()->CurrentState(), State::PlayerInteraction);
    EXPECT_TRUE(Part("VSGraphic").IsActive());
  }
  ASSERT_TRUE(player.Opponents.PressRace());
  EXPECT_TRUE(PlayedRace(player.Game).DriveTo(RaceStateEnum::race));
}

TEST(Versus, TheRaceButtonCutsTheIntroShort) {
  OnlinePlayer player;
  ASSERT_TRUE(player.OpenList());
  player.Opponents.TapCard(0);
  ASSERT_TRUE(
      player.Game.StepUntil([] { return PlayedOpponents::Versus() && Part("RaceButton").IsActive(); }));
  const Ref versus = PlayedOpponents::Versus();
  ASSERT_EQ(versus->CurrentState(), State::Animating);
  player.Game.Play("key Return");
  player.Game.Step(2);
  versus->SwitchState(State::PlayerInteraction);
  EXPECT_EQ(versus->CurrentState(), State::PreparingToLoad);
  EXPECT_FALSE(Part("RaceButton").IsActive());
  EXPECT_TRUE(PlayedRace(player.Game).DriveTo(RaceStateEnum::race));
}

TEST(Versus, TheRaceTeamIsHiddenUntilItIsTaughtAtTheFourthRace) {
  OnlinePlayer player(
      [](PlayerProfile& profile) { profile.MultiplayerTutorial_VersusRaceTeamCompleted = false; });
  ASSERT_TRUE(player.OpenList());
  OpponentNumber(0).ConsumableEngine = OpponentNumber(1).ConsumableEngine = 1;
  for (int wins = 0; wins < 2; ++wins) StreakManager::UpdateStreak(true);
  player.Beat(0);
  ASSERT_TRUE(player.Opponents.ReachCards());

  ASSERT_TRUE(player.Opponents.Choose(1));
  ASSERT_TRUE(player.Game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_POPUPS_MULTIPLAYER_TUTORIAL_CREW_TITLE");
  player.Game.Confirm();
  player.Game.Wait(0.5f);
  player.Game.Picture("Versus-team");
  EXPECT_THAT(LitIn("Player2Box"), ElementsAre(Tyre));
  EXPECT_THAT(LitIn("Player1Box"), IsEmpty());
  EXPECT_FALSE(Part("RaceButton").IsActive());
  EXPECT_EQ(BubbleManager::Instance()->Messages().size(), 2u);

  player.Game.Press("Return");
  EXPECT_EQ(PlayedGame::CurrentScreen(), ScreenID::CrewProgression);
  for (int lines = 0; lines < 200 && PlayedGame::CurrentScreen() == ScreenID::CrewProgression; ++lines)
    player.Game.Press("Return");
  ASSERT_TRUE(player.Game.Reach(ScreenID::ConsumableOverview));
  for (int presses = 0; presses < 10 && !PlayedOpponents::Versus(); ++presses) {
    player.Game.Wait(0.5f);
    player.Game.Press("Return");
  }
  ASSERT_TRUE(player.Opponents.ReachVersus());
  player.Game.Wait(0.5f);
  player.Game.Picture("Versus-hired");
  EXPECT_THAT(LitIn("Player1Box"), testing::Not(IsEmpty()));
  EXPECT_TRUE(Part("RaceButton").IsActive());
}

}  // namespace
