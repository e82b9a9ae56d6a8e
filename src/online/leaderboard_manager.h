// Asks the race server for the player's leaderboards and keeps those of the last reply. Screens find it as
// NetworkReplayManager::Instance().Leaderboard, and watch IsRequestingLeaderboards until the call is over.
#pragma once

#include <map>
#include <optional>

#include "net/race_server.h"

class NetworkReplayManager;

struct EventPeerRanking {  // another player
  std::string dname;
  int uid = 0, rp = 0, rank = 0;
};

struct EventLeaderboard {
  int leaderboard_id = 0;
  int previousSeasonRank = 0, previousSeasonRankPercentile = 0;
  int currentSeasonRankPercentile = 0, currentSeasonRank = 0, currentSeasonRP = 0;
  // By the number of their rank: those below are the better ones. All three lists begin with the best.
  std::vector<EventPeerRanking> peersBelow, peersAbove;
  std::vector<EventPeerRanking> topTenEntries;  // all ten, or none
};

class LeaderboardManager : public PlainObject {
 public:
  explicit LeaderboardManager(NetworkReplayManager& replayManager) : mReplayManager(replayManager) {}

  // Both do nothing while a call is under way, and otherwise forget the leaderboards that were there.
  void RequestActiveLeaderboards(bool withTop10);
  void RequestPastTopTenLeaderboard(int leaderboardID);
  bool IsRequestingLeaderboards() const { return mIsRequesting; }
  bool HadError() const { return mHadError; }

  // Null when there is none. They last until the next request.
  const EventLeaderboard* GetLeaderboard(int leaderboardID) const;
  const EventLeaderboard* GetLeaderboardWithHighestID() const;
  static std::optional<EventLeaderboard> CreateDummyLeaderboardData(int leaderboardID);  // nothing for -1

 private:
  void Request(const char* call, JsonDict fields);
  void LeaderboardResult(const ServerReply& reply);
  void ParsePeerData(const JsonDict& personal);
  void ParseTopTenLeaderboard(const JsonDict& leaders);
  void FileSeasonRank(const EventLeaderboard& board);

  NetworkReplayManager& mReplayManager;
  bool mIsRequesting = false, mHadError = false;
  std::map<int, EventLeaderboard> mCurrentLeaderboards;
};
