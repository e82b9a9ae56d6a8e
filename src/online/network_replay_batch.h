// The races of one league, as they wait to be told to the race server, and the text in which they are stored
// meanwhile.
#pragma once

#include <deque>
#include <optional>

#include "online/replays/player_replay.h"

struct NetworkReplayWorkItem {  // one race, with the numbers that counted then
  ::PlayerReplay PlayerReplay, OpponentReplay;
  float TierMultiplier = 1, WinRP = 0;
  float BloggerProportion = 0;  // the share of the bank that the PR agent saves after a loss
  float BonusMultiplier = 1;
  int CurrentTripleStreak = 0;

  bool IsBlogger() const { return PlayerReplay.playerInfo->ConsumablePRAgent > 0; }
};

struct NetworkReplayUserState {  // who has raced them
  int UserID = 0;
  std::string AssetDatabaseBranch, DisplayName;
  int LeaderboardID = 0;
  std::string DeviceToken, MPToken;
  bool CompatibilityMode = false;  // the old file didn't say: they are his who plays when they are sent

  void CaptureCurrentState();
};

struct NetworkReplayBatch {
  std::vector<NetworkReplayWorkItem> WorkItems;                    // the oldest first
  std::optional<::NetworkReplayUserState> NetworkReplayUserState;  // once the bank is closed
};

// One value in a line. A text that is damaged reads as an empty queue; a race whose replays are, is left out.
namespace WorkQueueText {
using Queue = std::deque<NetworkReplayBatch>;
std::string Write(const Queue& queue);
Queue Read(std::string_view text);
Queue ReadVersion1(std::string_view text);
}  // namespace WorkQueueText
