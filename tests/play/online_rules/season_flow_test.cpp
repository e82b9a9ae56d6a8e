// Where the end of a season, or of the connection, finds the player.
#include "handover/online.h"
#include "support/on_screen.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_online.h"

namespace {

// Ends a season or breaks the server's status answer during play, then checks what the player is
// told and where he can go on. The news is set on the scripted server first and reaches the game
// through AskForSeasons, so that call follows each change.
TEST(SeasonFlow, TakesThePlayerFromTheMapBackToHisCareer) {
  const std::pair<const char*, std::function<void(ScriptedServer&)>> news[] = {
      {"TEXT_SEASON_ENDED_NO_DATA", [](ScriptedServer& server) { server.FinishSeason(); }},
      {"TEXT_POPUP_PLAYERLIST_NET_ERROR_TITLE",
       [](ScriptedServer& server) { server.Damage("ziz_status", ScriptedServer::Fault::Broken); }}};
  Computer computer;
  PlayedOnline::StorePlayer(computer);
  // Both cases run on one computer, so the second game starts from the profile left by the first.
  for (const auto& [title, happens] : news)
    computer.Run([&](PlayedGame& game) {
      PlayedOnline online(game);
      ASSERT_TRUE(online.EnterMap());
      happens(online.Server);
      online.AskForSeasons();
      ASSERT_TRUE(game.ReachPopUp());
      EXPECT_EQ(PopUpTitle(), title);
      game.Picture(online.Server.Standings.empty() ? "CareerModeMap-unavailable"
                                                   : "CareerModeMap-season-over");
      game.Confirm();
      EXPECT_FALSE(game.ReachPopUp());
      EXPECT_FALSE(Handover::GarageInMultiplayerMode);
      // Starting a career race proves that he has really left online mode.
      EXPECT_TRUE(PlayedMap(game).StartRace(eRaceEventKind::RegulationRace));
    });
}

TEST(SeasonFlow, OffersThePrizesInTheWorkshop) {
  auto [computer, game, online] = OnlinePlayer();
  ASSERT_TRUE(online.LogIn());
  ASSERT_TRUE(PlayedMap(game).Enter());
  online.Server.FinishSeason();
  online.Server.StartNextSeason();
  // Asked after both changes, so the game learns of the finished season and its successor
  // together.
  online.AskForSeasons();
  game.Press("Escape");
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_NE(PopUpBody().find("Storm Front"), std::string::npos);
  game.Confirm();
  ASSERT_TRUE(game.ReachPopUp());
  EXPECT_EQ(PopUpTitle(), "TEXT_EVENT_POPUP_PRIZES_TITLE");
}

}  // namespace
