// Keeps the races of the running league, the bank of RP. A bank that is closed joins a queue, which is stored
// whenever it changes and goes to the race server one bank at a time (network_replay_manager_upload.cpp).
#pragma once

#include "core/singleton.h"
#include "online/leaderboard_manager.h"
#include "online/network_replay_batch.h"

// The last reply to an upload; until that comes, what the game expects it to be.
struct NetworkReplayServerResponse {
  int deltaRP = 0;
  int currentSeasonRankPercentile = 0, previousSeasonRankPercentile = 0;
  int currentSeasonRank = 0, previousSeasonRank = 0;
  int currentSeasonRP = 0;  // -1, as the percentile, when the reply had no ranking for the season

  std::string ToString() const;
};

class NetworkReplayManager : public Singleton<NetworkReplayManager> {
 public:
  // ---- The bank. It takes only the race that follows its last one, or the first of a league.
  void AddReplayToBank(const PlayerReplay& local, const PlayerReplay& opponent, float bloggerProportion,
                       int currentTripleStreak);
  void RemoveLastReplayFromBank(int replacementTripleStreak);  // it is raced again
  void EndStreakAndSendToServer();
  void ResetBank();  // the same, unless it is empty
  int GetCurrentRPBank(bool includeBonus) const;
  float GetCurrentBloggerMultiplier() const;
  int RestartLoseCount = 0;  // losses in a row

  // ---- The server
  bool rankIsUpToDate() const { return mWorkQueue.empty(); }
  void FakeServerResponseSetRP();  // the player gets what the server will give him
  std::string SaveWorkQueueToString() const { return WorkQueueText::Write(mWorkQueue); }
  NetworkReplayServerResponse Response;
  LeaderboardManager Leaderboard{*this};

  // ---- One run that is kept on this computer
  static void SaveReplay(const PlayerReplay& replay);
  static std::shared_ptr<PlayerReplay> LoadReplay();  // null when there is none

  static std::string TimeAsStringTo3DPs(float seconds);

 private:
  static constexpr float TimeBetweenFailedWebClientRequests = 60;

  void OnCreate() override;
  void OnFrame() override;

  void FakeServerResponse(const NetworkReplayBatch& batch);
  void LoadWorkQueueFromLocalStorage();
  bool SaveWorkQueueToLocalStorage() const;
  static bool IsTimeToUpload();
  void Upload(NetworkReplayBatch& batch);
  void ReplayUploadFinished(const ServerReply& reply);
  void TakeResponse(const JsonDict& reply);

  WorkQueueText::Queue mWorkQueue;  // the oldest first; it stays there while it is sent
  std::optional<NetworkReplayBatch> mCurrentBank;
  float mNextWebClientRequestTimer = 0;
};
