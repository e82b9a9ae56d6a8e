/*
 * Reads one reply's body twice, for the status and for the standings.
 */
#include "online/ziz_results.h"

ZizStatusResult ZizStatusResult::FromReply(const ServerReply& reply, int userId) {
  // UserId stays 0 here, whoever was asked about.
  if (!reply) return {};
  return {userId, ZizLeaderboardStatus::FromDict(reply.Body), ZizLeaderboardStandings::FromDict(reply.Body)};
}
