// Somebody for whom online play is switched on, and a server that answers him (scripted_server.h).
//
//   auto [computer, game, online] = OnlinePlayer([](PlayerProfile& player) { player.AddGold(100); });
//   online.Server.Opponents = ScriptedServer::Fast;
//   ASSERT_TRUE(online.EnterMap());                   // logged in, on the map's online panel
//   ASSERT_TRUE(online.PressRace());                  // the league's screen; or PressPin(CustomType::SeasonInfo)
//
// Past the screens before it, straight into a race:
//
//   online.StartRaceAgainst(ScriptedServer::RecordRun("MiniCooperS", 0));
//   ASSERT_TRUE(PlayedRace(game).DriveToResult());
#pragma once

#include "debug/scripted_server.h"
#include "support/played_game.h"
#include "widgets/pins/custom_pin.h"

class PlayedOnline {
 public:
  using CustomType = CustomPin::CustomType;

  explicit PlayedOnline(PlayedGame& game);  // before its first frame

  // One with a car of the second tier and money to spare, as the function leaves him. The first has raced
  // online, and has had all of it explained; the other has never heard of it.
  static Computer& StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change = {});
  static Computer& StoreNewcomer(Computer& computer, const std::function<void(PlayerProfile&)>& change = {});

  // ---- False when it doesn't come about. He confirms whatever he is told, but not where a press has led.
  bool LogIn();          // from the start of the game to the workshop; the server has told of its seasons
  bool EnterWorkshop();  // the online one: from the start, or from the career's
  bool EnterMap();       // from the start, or from either workshop
  bool PressRace();
  bool PressPin(CustomType pin);  // the map has gone

  void AskForSeasons();  // now, and not in ten minutes; while no popup is up
  // As the next opponent of his streak, from the workshop or the map. Returns while the race is loading.
  void StartRaceAgainst(const PlayerReplay& replay);

  ScriptedServer Server;

 private:
  PlayedGame& mGame;
};

// All of it, before the first frame. A fixture derives from it.
struct OnlinePlayer {
  explicit OnlinePlayer(const std::function<void(PlayerProfile&)>& change = {})
      : game(PlayedOnline::StorePlayer(computer, change)) {}

  Computer computer;
  PlayedGame game;
  PlayedOnline online{game};
};
