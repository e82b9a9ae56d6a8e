// Banked races on their way to the server, and the leaderboards that come from it.
#include "online/season_flow_manager.h"
#include "online/spare/rematches.h"
#include "online_rules.h"
#include "platform/file_utils.h"
#include "profile/topics/online_record.h"
#include "support/pretended_scenes.h"

COMPONENT(PretendedScenes)

namespace {

// A player whose banked races wait for upload, a manager that can be started anew, and a loader
// that says which scene the game is in. Nothing is sent before GoRacing, so a test can fill the
// queue first.
class Upload : public OnlineRules {
 protected:
  void BankWins(int races) {
    Win(races);
    // With the streak over, its races go from the bank into the queue of work that is sent.
    StreakManager::ResetBank();
  }
  // Counts all the calls so far, not just those of the last seconds, so SentAfter(0) gives the
  // present number.
  size_t SentAfter(int seconds) {
    Game.Step(60 * seconds);
    return Server.Calls("ziz_results").size();
  }
  void Crash() {
    // The new manager knows nothing but what was stored, and Bank() finds it through Instance()
    // from then on.
    DestroyNow(&Bank());
    Game.Systems().Add<NetworkReplayManager>();
  }
  void GoRacing() { Loader->BeIn(SceneLoadManager::Scene::Race); }

  PretendedScenes* Loader = Game.Systems().Add<PretendedScenes>();
};

TEST_F(Upload, WaitsForARaceAndGoesInOrder) {
  SeasonFlowManager::LastPlayedMultiplayerLeaderboardID = 11;
  BankWins(3);
  // Puts 10 + 20 + 30 = 60 on the player's RP before the server has answered.
  Bank().FakeServerResponseSetRP();
  EXPECT_EQ(Player().GetPlayerRP(), 60);
  BankWins(1);
  EXPECT_EQ(SentAfter(2), 0u);

  // On top of 1000 come the 60 and then the 10 of the second streak. The server's 1070 replaces
  // the RP faked above, and deltaRP is that of the last answer.
  Server.RP = 1000;
  GoRacing();
  ASSERT_EQ(SentAfter(1), 2u);
  const JsonDict first = Server.Calls("ziz_results")[0].Fields;
  EXPECT_EQ(first.GetString("uid"), "4711");
  EXPECT_EQ(first.GetString("leaderboard_id"), "11");
  EXPECT_EQ(Bank().Response.deltaRP, 10);
  EXPECT_EQ(Player().GetPlayerRP(), 1070) << "the server has the last word";
  EXPECT_TRUE(Bank().rankIsUpToDate());
}

TEST_F(Upload, OutlivesCrashesUntilItIsAnswered) {
  BankWins(2);
  const std::string queue = Bank().SaveWorkQueueToString();
  iOSEvents::PauseApp();
  EXPECT_EQ(Bank().SaveWorkQueueToString(), queue);
  iOSEvents::ResumeApp();
  Crash();
  // The second restart shows that a queue read from storage is still there for the next one.
  Crash();
  EXPECT_EQ(Bank().SaveWorkQueueToString(), queue);
  GoRacing();
  EXPECT_EQ(SentAfter(1), 1u);
  Crash();
  EXPECT_EQ(Bank().SaveWorkQueueToString(), "2\n0\n");
}

TEST_F(Upload, IsTriedAgainAfterAMinuteOrDoneWith) {
  GoRacing();
  Server.RP = 500;
  for (const Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    Player().SetPlayerRP(500);
    HearOfSeasons();
    Server.Damage("ziz_results", fault);
    const size_t before = SentAfter(0);
    BankWins(1);
    // 58 seconds hold one attempt but no second; the 3 seconds below pass the minute, when a kept
    // race is sent again.
    EXPECT_EQ(SentAfter(58), before + 1);
    // Rests on the order of Fault's values: up to NoObject and from Broken on the race stays in
    // the queue, in between it is done with. A new fault must be put on the right side.
    const bool isKept = fault <= Fault::NoObject || fault >= Fault::Broken;
    EXPECT_EQ(Bank().rankIsUpToDate(), !isKept);
    EXPECT_GE(Player().GetPlayerRP(), 500);
    Server.Mend("ziz_results");
    Server.AnswerHeldCalls();
    SentAfter(3);
    EXPECT_TRUE(Bank().rankIsUpToDate());
  }
}

TEST_F(Upload, OfAnotherPlayerGoesInHisNameAndGivesThisOneNothing) {
  BankWins(2);
  Game.ChangePlayer("user99");
  GoRacing();
  ASSERT_EQ(SentAfter(1), 1u);
  // The token is that of the player who raced, not of user99, whose RP stay at 0 instead of
  // growing by 10 + 20.
  EXPECT_EQ(Server.Calls("ziz_results")[0].Fields.GetString("mpt"), "token");
  EXPECT_EQ(Player().GetPlayerRP(), 0);
  EXPECT_TRUE(Bank().rankIsUpToDate());
}

TEST_F(Upload, TakesOverTheOldFile) {
  const std::string race = RunOf(13).ToJson() + "\n" + RunOf(14).ToJson() + "\n0.1\n1\n10\n1\n0\n";
  FileUtils::EraseLocalStorageFile("nrm_wqc.txt");
  FileUtils::CompressToLocalStorage("nrm_wqb.txt", BasePlatform::ActivePlatform().TX("1\n1\n" + race),
                                    {.Checksum = true});
  Crash();
  EXPECT_FALSE(FileUtils::LocalStorageFileExists("nrm_wqb.txt"));
  // The old file is gone after the first restart, so this one shows that its race was stored in
  // the new place.
  Crash();
  GoRacing();
  ASSERT_EQ(SentAfter(1), 1u);
  EXPECT_EQ(Server.Calls("ziz_results")[0].Fields.GetString("uid"), "4711");
}

TEST_F(Upload, ReadsOfADamagedQueueWhatIsSafe) {
  BankWins(2);
  const std::string text = Bank().SaveWorkQueueToString();
  // Cut in half, a first line of 1 instead of 2, and a count of two thousand million with nothing
  // behind it: each gives an empty queue, not a part of one.
  for (const std::string& damaged :
       {text.substr(0, text.size() / 2), "1" + text.substr(1), std::string("2\n2000000000\n")})
    EXPECT_TRUE(WorkQueueText::Read(damaged).empty());
  std::string oneRace = text;
  // Spoils the mark of the first packed run; its race is dropped and the other of the two is kept.
  oneRace.replace(oneRace.find("Q|M"), 1, "X");
  EXPECT_EQ(WorkQueueText::Read(oneRace).at(0).WorkItems.size(), 1u);

  WorkQueueText::Queue queue = WorkQueueText::Read(text);
  // The text is made of lines, so a name with a line break would shift all that follows if Write
  // let it through.
  queue[0].NetworkReplayUserState->DisplayName = "two\nlines";
  EXPECT_EQ(WorkQueueText::Read(WorkQueueText::Write(queue)).size(), 1u);
}

class Leaderboards : public OnlineRules {
 protected:
  const EventLeaderboard* Ask() {
    Boards.RequestActiveLeaderboards(true);
    Game.Step(3);
    return Boards.GetLeaderboard(ScriptedServer::kFirstLeaderboard);
  }
  LeaderboardManager& Boards = Bank().Leaderboard;
};

TEST_F(Leaderboards, TellThePlayersRankAndHisNeighbours) {
  Server.Rank = 4;
  // Ask requests again while this one is on its way, and the single call counted below shows that
  // the second isn't sent.
  Boards.RequestActiveLeaderboards(true);
  const EventLeaderboard* board = Ask();
  ASSERT_TRUE(board);
  EXPECT_EQ(Server.Calls("ziz_active_leaderboards").size(), 1u);
  // Below and above go by the rank's number: at rank 4 the three below are those ahead of him, and
  // above starts at 5.
  EXPECT_EQ(board->peersBelow.size(), 3u);
  EXPECT_EQ(board->peersAbove.front().rank, 5);
  EXPECT_EQ(board->topTenEntries.size(), 10u);
  EXPECT_EQ(Player().PlayerWorldRank, 4);

  Server.Rank = 80;
  Boards.RequestPastTopTenLeaderboard(7);
  Game.Step(3);
  // The past board has taken the place of board 11, whose ID was higher.
  EXPECT_EQ(Boards.GetLeaderboardWithHighestID()->leaderboard_id, 7);
  EXPECT_EQ(Player().PlayerWorldRank, 4) << "that isn't this season";
}

TEST_F(Leaderboards, AreWholeOrNotThere) {
  for (const Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    Server.Damage("ziz_active_leaderboards", fault);
    const EventLeaderboard* board = Ask();
    EXPECT_EQ(Boards.IsRequestingLeaderboards(), fault == Fault::NeverComes);
    EXPECT_EQ(board != nullptr, fault == Fault::ShortLists);
    EXPECT_TRUE(!board || board->topTenEntries.empty());
    EXPECT_GE(Player().PlayerWorldRank, 0);
  }
  // The one that is late is for somebody else.
  Game.PlayersAccount().Username = "user99";
  // Mended first, so that the error comes from the change of player and not from a damaged answer.
  Server.Mend("ziz_active_leaderboards");
  Server.AnswerHeldCalls();
  Game.Step(3);
  EXPECT_TRUE(Boards.HadError());
  EXPECT_FALSE(Boards.GetLeaderboardWithHighestID());
}

TEST_F(OnlineRules, ChallengesComeOldestFirst) {
  Server.Change("ziz_challenges", [](JsonDict& reply) {
    reply.Read(
        R"({"rp_won":40,"rp_lost":15,"challenges":[{"utc":300,"challenger_replay_data":"?"},7,{"utc":100}]})");
  });
  Player().Online().LatestReceivedRematchesUTC = {5, 6};
  ZizChallengesResult result;
  NetworkRematchWebRequests::RequestStatus(
      true, {nullptr, [&](const ServerReply& reply) { result = ZizChallengesResult::FromReply(reply, 1); }});
  Game.Step(3);
  EXPECT_EQ(Server.Calls("ziz_challenges").at(0).Fields.GetString("delete_utcs"), "[5,6]");
  // 40 - 15. The 7 isn't an object and is dropped, which leaves two challenges; in order of utc,
  // 300 comes last. Its "?" can't be read, so that entry stays without a run.
  EXPECT_EQ(result.RPDelta, 25);
  ASSERT_EQ(result.Items.value().size(), 2u);
  EXPECT_EQ(result.Items->back().utc, 300);
  EXPECT_FALSE(result.Items->back().challenger_replay_data);
}

class Rematches : public OnlineRules {
 protected:
  // Nothing while the server keeps silent.
  std::optional<ServerReply> Ask(void (*request)(RaceServer::Handler)) {
    // Cleared first, or the answer to an earlier request would pass for this one.
    mReply.reset();
    request({nullptr, [this](const ServerReply& reply) { mReply = reply; }});
    Game.Step(3);
    return mReply;
  }
  // The held request still has the handler from Ask, so its late answer arrives in mReply.
  std::optional<ServerReply> AnswerAtLast(const char* call) {
    Server.Mend(call);
    Server.AnswerHeldCalls();
    Game.Step(3);
    return mReply;
  }
  // Compares by the order of Fault's values, as does SparesTexts, so both depend on where a new
  // fault is added.
  static bool IsAnswered(Fault fault) { return fault > Fault::NoObject && fault < Fault::Refused; }
  // The text of a run is spared by the faults of lists and numbers.
  static bool SparesTexts(Fault fault) { return IsAnswered(fault) && fault > Fault::WrongKinds; }

 private:
  std::optional<ServerReply> mReply;
};

TEST_F(Rematches, ChallengesAreSafeToRaceOrNotThere) {
  for (const Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    Server.Damage("ziz_challenges", fault);
    const auto reply =
        Ask([](RaceServer::Handler then) { NetworkRematchWebRequests::RequestStatus(true, then); });
    ASSERT_EQ(reply.has_value(), fault != Fault::NeverComes);
    if (!reply) continue;
    const ZizChallengesResult result = ZizChallengesResult::FromReply(*reply, ScriptedServer::kUserID);
    // Missing Items mean that there was no usable answer, which is not the same as an empty list.
    ASSERT_EQ(result.Items.has_value(), IsAnswered(fault));
    if (!result.Items) continue;
    const bool hasNone = !SparesTexts(fault) || fault == Fault::EmptyLists;
    EXPECT_EQ(result.Items->size(), hasNone ? 0u : fault == Fault::ShortLists ? 1u : 2u);
    EXPECT_GE(std::min({result.RP, result.RPWon, result.RPLost}), 0);
    for (const RematchEntry& entry : *result.Items) {
      EXPECT_TRUE(entry.challenger_replay_data);
      for (const float time : {entry.replay_time, entry.challenger_replay_time})
        EXPECT_TRUE(time >= 0 && time < 20);
    }
  }
  const ZizChallengesResult late = ZizChallengesResult::FromReply(AnswerAtLast("ziz_challenges").value(), 1);
  EXPECT_EQ(late.Items.value().at(0).challenger_replay_data->playerInfo->MatchId, "match1");
}

TEST_F(Rematches, TheRunToChallengeIsSafeToRaceOrNotThere) {
  for (const Fault fault : ScriptedServer::kFaults) {
    SCOPED_TRACE(EnumName(fault));
    Server.Damage("ziz_make_challenge", fault);
    const auto reply = Ask(&NetworkRematchWebRequests::RequestMakeChallenge);
    ASSERT_EQ(reply.has_value(), fault != Fault::NeverComes);
    if (!reply) continue;
    EXPECT_EQ(static_cast<bool>(*reply), IsAnswered(fault));
    const ZizGetReplayResult result = ZizGetReplayResult::FromReply(*reply);
    // A spoiled run gives null here though the reply itself counts as answered, so ReplayData has
    // to be tested on its own.
    EXPECT_EQ(result.ReplayData != nullptr, SparesTexts(fault));
    EXPECT_TRUE(result.ReplayTime >= 0 && result.ReplayTime < 20);
    EXPECT_TRUE(result.ReplayFinishSpeed >= 0 && result.ReplayFinishSpeed < 100);
  }
  const ZizGetReplayResult late = ZizGetReplayResult::FromReply(AnswerAtLast("ziz_make_challenge").value());
  ASSERT_TRUE(late.ReplayData);
  // The time that the server states has to fit the run it sent, to a thousandth of a second.
  EXPECT_NEAR(ScriptedServer::TimeOf(*late.ReplayData), late.ReplayTime, 1e-3);
  EXPECT_GT(ParseFloat(Server.Calls("ziz_make_challenge").back().Fields.GetString("find_replay_time")), 0);
}

}  // namespace
