// The two lists in which the race server tells of its leaderboards, and of how the player has done on them.
#pragma once

#include <optional>
#include <string>
#include <vector>

class JsonDict;

struct ZizLeaderboardPrizeData {
  int prize_id = 0;
  std::string type;
  int requirement = 0;

  bool IsForRank() const { return type == "rank"; }
  static ZizLeaderboardPrizeData FromDict(const JsonDict& dict);
};

struct ZizLeaderboardStatusItem {
  int leaderboard_id = 0;
  int finishing_in = -1;  // seconds, from when it was read
  int event_id = 0;
  bool active = false, finished = false;
  std::vector<ZizLeaderboardPrizeData> prizes;

  bool IsFinished() const { return !active && finished; }
  bool IsUpcoming() const { return !active && !finished; }
  bool HasCountdown() const { return finishing_in != -1; }
  std::string ToString() const;
  static ZizLeaderboardStatusItem FromDict(const JsonDict& dict);
};

struct ZizLeaderboardStanding {
  int leaderboard_id = 0, percentile = 0, rp = 0, rank = 0;
  std::vector<int> prizes;  // that he has won
  int did_compete = 0;

  static ZizLeaderboardStanding FromDict(const JsonDict& dict);
};

// Both are read from a whole reply: nothing when it has no such list.
struct ZizLeaderboardStatus {
  std::vector<ZizLeaderboardStatusItem> Items;
  static std::optional<ZizLeaderboardStatus> FromDict(const JsonDict& reply);
};

struct ZizLeaderboardStandings {
  std::vector<ZizLeaderboardStanding> Items;
  static std::optional<ZizLeaderboardStandings> FromDict(const JsonDict& reply);
};
