// What the race server answers when it is asked for one stored run, or for the challenges that others have raced
// against the player's runs. An empty body gives an empty result.
// Would be used by a list of the player's challengers, which no screen shows.
#pragma once

#include "net/race_server.h"
#include "online/replays/player_replay.h"

struct ZizGetReplayResult {
  float ReplayTime = 0, ReplayFinishSpeed = 0;
  int Uid = 0;
  std::shared_ptr<PlayerReplay> ReplayData;  // null when it can't be raced

  static ZizGetReplayResult FromReply(const ServerReply& reply);
};

struct RematchEntry {
  int utc = 0, challenger_uid = 0;
  float replay_time = 0, challenger_replay_time = 0;
  int rp_awarded = 0;
  std::shared_ptr<PlayerReplay> challenger_replay_data;  // null when it can't be raced

  static RematchEntry Parse(const JsonDict& dict);
  std::string ToJson() const;
};

struct ZizChallengesResult {
  int UserId = 0;
  std::optional<std::vector<RematchEntry>> Items;  // the oldest first
  int RP = 0, RPWon = 0, RPLost = 0, RPDelta = 0;

  static ZizChallengesResult FromReply(const ServerReply& reply, int userId);
};

namespace NetworkRematchWebRequests {
void RequestStatus(bool shouldRequestSummary, RaceServer::Handler resultHandler);
void RequestMakeChallenge(RaceServer::Handler resultHandler);
}  // namespace NetworkRematchWebRequests
