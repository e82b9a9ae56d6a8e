// The game's servers, for tests and for ./play --show. It takes the place of the transport, so all above that is the
// real thing: queues, signatures, readers. It logs anybody in as "user4711", tells the time and the seasons, finds
// opponents whose replays were really driven, books uploads and makes up leaderboards.
//
//   ScriptedServer server;                       // PlayedOnline (played_online.h) has one
//   server.Opponents = ScriptedServer::Fast;     // nobody can beat the next list
//   server.FinishSeason();                       // results and prizes are in...
//   server.StartNextSeason();                    // ...and the next one runs; the game hears it with its next call
//
//   server.Damage("ziz_match_123", ScriptedServer::Fault::CutShort);          // or each of kFaults in turn
//   server.Change("ziz_status", [](JsonDict& reply) { reply.Set("standings", 7); });
//   server.Override("ziz_results", [](const Call&) { return Reply{.Status = 503}; });
//   server.Mend("ziz_results");
//
//   EXPECT_EQ(server.Calls("ziz_results").back().Fields.GetString("leaderboard_id"), "11");
#pragma once

#include <functional>
#include <map>

#include "engine/base/json.h"
#include "net/web_request.h"
#include "online/replays/player_replay.h"
#include "online/seasons/ziz_leaderboards.h"

class ScriptedServer {
 public:
  struct Call {
    std::string Name;
    JsonDict Fields;  // texts, unscrambled
  };
  struct Reply {
    int Status = 200;
    std::string Content = {};  // signed for you
    bool Comes = true;         // otherwise it is held until AnswerHeldCalls
  };
  // Of the values: WrongKinds swaps texts and numbers and makes lists objects; ShortLists leaves one entry in
  // each; TooLarge and Negative replace every number.
  CLASS_ENUM(Fault, CutShort, Empty, NoObject, NoKeys, WrongKinds, ShortLists, EmptyLists, TooLarge, Negative,
             Refused, Broken, NeverComes)
  static constexpr Fault kFaults[] = {Fault::CutShort,   Fault::Empty,      Fault::NoObject,
                                      Fault::NoKeys,     Fault::WrongKinds, Fault::ShortLists,
                                      Fault::EmptyLists, Fault::TooLarge,   Fault::Negative,
                                      Fault::Refused,    Fault::Broken,     Fault::NeverComes};
  // Slow ones lose to anybody who drives decently, and fast ones beat him.
  enum Pace { Slow, AsAsked, Fast };

  static constexpr int kUserID = 4711, kFirstLeaderboard = 11;

  ScriptedServer();
  ~ScriptedServer();
  ScriptedServer(const ScriptedServer&) = delete;
  ScriptedServer& operator=(const ScriptedServer&) = delete;

  // ---- What it knows, and a test may change
  Pace Opponents = Slow;
  int RP = 0;  // of the player in this season; uploads add to it, and it takes his word when he has more
  int Rank = 137, Percentile = 12;
  // At first: season 1 runs for five more days on leaderboard 11, and season 2 is to come on 12. Each gives a
  // car to ranks 0 to 9, gold to 99 and cash to 999 and all others.
  std::vector<ZizLeaderboardStatusItem> Leaderboards;
  std::vector<ZizLeaderboardStanding> Standings;
  void FinishSeason(int rank = 7);  // he has competed, and wins the prizes of that rank
  void StartNextSeason();           // the game has three

  // ---- Replies, by the name of the call, from now on
  void Override(const std::string& call, std::function<Reply(const Call&)> answer);
  void Change(const std::string& call, std::function<void(JsonDict& reply)> change);
  void Damage(const std::string& call, Fault fault);
  void Mend(const std::string& call) { mOverrides.erase(call); }
  void AnswerHeldCalls();  // as they would be answered now
  JsonDict UsualReply(const Call& call);

  std::vector<Call> Calls(const std::string& name) const;  // so far

  // ---- Runs of other players. They need the game's cars and rules.
  // With that level in all upgrades; he changes up at that share of the red line.
  static PlayerReplay RecordRun(const std::string& car, int level, float changeUpAt = 0.95f);
  static float TimeOf(const PlayerReplay& replay);  // driven again, by the physics alone

 private:
  void Receive(WebRequest& request);
  void Answer(WebRequest& request, const Call& call);
  void AddSeason(bool isActive);
  int CurrentLeaderboard() const;
  JsonDict Seasons() const;
  JsonDict Matches(const JsonDict& fields);
  JsonDict Results(const JsonDict& fields);
  JsonDict Rankings(int leaderboardID, bool withLeaders) const;

  std::map<std::string, std::function<Reply(const Call&)>> mOverrides;
  std::vector<Call> mCalls;
  std::vector<std::pair<WebRequestPtr, Call>> mHeld;
  std::vector<PlayerReplay> mRuns;  // from which opponents are chosen
  int mMatches = 0;
};
