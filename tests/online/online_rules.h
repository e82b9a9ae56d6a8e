// A player who is logged in to the scripted server, with the rules of online play and no screens.
#pragma once

#include "data/multiplayer_database.h"
#include "debug/scripted_server.h"
#include "online/network_replay_manager.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "support/career_player.h"

class OnlineRules : public testing::Test {
 protected:
  using Fault = ScriptedServer::Fault;

  OnlineRules() {
    CareerPlayer::LoadRules(Game);
    MultiplayerDatabase::Instance().Initialise();
    SeasonEventDatabase::Instance().Initialise();
    SeasonPrizeDatabase::Instance().Initialise();
    Game.Systems().Add<WebRequestQueueZIZ>();
    Game.Systems().Add<NetworkReplayManager>();
    Game.Step(2);
    Player().GiveCar("MiniCooperS", 0, 0, false, false);
    Player().SetCurrentlySelectedCarDBKey("MiniCooperS");
    HearOfSeasons();
  }

  // Puts the server's present state straight into SeasonServerDatabase, without a request. A test
  // that changes the seasons or standings of Server has to call this again, or the game keeps to
  // the old ones.
  void HearOfSeasons() {
    const JsonDict reply = Server.UsualReply({"ziz_status", {}});
    SeasonServerDatabase::SetLeaderboardStandings(ZizLeaderboardStandings::FromDict(reply),
                                                  ZizLeaderboardStatus::FromDict(reply));
  }
  static NetworkReplayManager& Bank() { return NetworkReplayManager::Instance(); }

  static PlayerReplay RunOf(float seconds, bool withAgent = false) {
    PlayerReplay run;
    run.playerInfo->CarDBKey = "MiniCooperS";
    run.playerInfo->ConsumablePRAgent = withAgent;
    run.replayData->finishTime = seconds;
    return run;
  }
  // The next race of the streak, against somebody who needs 14 seconds.
  static void Race(float seconds, bool withAgent = false) {
    // Banked before UpdateStreak, because CurrentTripleStreak has to be this race's own position
    // and a win moves it on. The opponent takes 14 seconds, so 13 and 14 win and 15 loses.
    Bank().AddReplayToBank(RunOf(seconds, withAgent), RunOf(14), 0.5f, StreakManager::CurrentTripleStreak());
    StreakManager::UpdateStreak(seconds <= 14);
  }
  static void Win(int races) {
    while (races-- > 0) Race(13);
  }

  // Declared before Game, so the server is there when the game is made and is destroyed after it.
  ScriptedServer Server;
  TestPlayer Game;
};
