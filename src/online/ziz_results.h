// What the race server answers when it is asked for the seasons. An empty body gives an empty result.
#pragma once

#include "net/race_server.h"
#include "online/seasons/ziz_leaderboards.h"

struct ZizStatusResult {
  int UserId = 0;
  std::optional<ZizLeaderboardStatus> LeaderboardStatus;
  std::optional<ZizLeaderboardStandings> LeaderboardStandings;

  static ZizStatusResult FromReply(const ServerReply& reply, int userId);
};
