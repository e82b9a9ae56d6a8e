// Closed banks on their way to the race server.
#include "engine/object/time.h"
#include "net/polled_network_state.h"
#include "net/user_manager.h"
#include "net/web_request_queue_ziz.h"
#include "online/network_replay_manager.h"
#include "online/rp_calculator.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

std::string Decimal(float number) {
  return Format("{0}", number);
}

JsonDict ResultOf(const NetworkReplayWorkItem& race, float bonusMultiplier) {
  const PlayerReplay& own = race.PlayerReplay;
  JsonDict result;
  result.Set("multiplier", Decimal(bonusMultiplier));
  result.Set("replay_data", own.ToJson());
  result.Set("replay_version", own.replayData->replayVersion);
  result.Set("replay_time", Decimal(own.replayData->finishTime));
  result.Set("replay_finish_speed", Decimal(own.replayData->finishSpeed));
  result.Set("replay_tier", std::to_string(static_cast<int>(own.playerInfo->CarTier)));
  result.Set("replay_car", own.playerInfo->CarDBKey);
  result.Set("challenger_replay_time", Decimal(race.OpponentReplay.replayData->finishTime));
  result.Set("match_id", race.OpponentReplay.playerInfo->MatchId);
  result.Set("triple_streak_rp", race.WinRP);
  result.Set("tier_multiplier", race.TierMultiplier);
  return result;
}

JsonDict FieldsOf(const NetworkReplayBatch& batch) {
  const NetworkReplayUserState& user = *batch.NetworkReplayUserState;
  const Account* account = UserManager::CurrentAccount();
  // The batch goes out under the user who raced it, whoever is logged in by now. Only DeviceToken
  // and MPToken are taken from the current account, and only when its UserID matches; all other
  // fields stay as they were captured.
  const bool isSameUser = account && account->UserID() == user.UserID;  // his tokens may be newer
  JsonList results;
  // The bonus is worked out from the whole batch, so a race is sent with the multiplier of its
  // bank and not with one of its own.
  for (const NetworkReplayWorkItem& race : batch.WorkItems)
    results.Add(ResultOf(race, RPCalculator::BonusMultiplier(batch)));
  JsonDict fields;
  fields.Set("uid", std::to_string(user.UserID));
  fields.Set("branch", user.AssetDatabaseBranch);
  fields.Set("dt", isSameUser ? account->DeviceToken : user.DeviceToken);
  fields.Set("display_name", user.DisplayName);
  fields.Set("blogger", Decimal(RPCalculator::BloggerMultiplier(batch)));
  fields.Set("leaderboard_id", std::to_string(user.LeaderboardID));
  fields.Set("mpt", isSameUser ? account->MPToken : user.MPToken);
  fields.Set("results", results.ToString());
  return fields;
}

// One that doesn't say how many RP the player has would take them all away.
JsonDictPtr RankingOfSeason(const JsonDict& reply) {
  // A season of -1 matches nothing, not even a ranking whose leaderboard_id is -1. A ranking with
  // 0 RP counts, but one with negative or missing RP is passed over and the search goes on.
  const int season = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  for (const JsonDictPtr& ranking : reply.FindObjects("rankings"))
    if (int rp; season != -1 && ranking->GetInt("leaderboard_id") == season &&
                ranking->TryGetValue("rp", rp) && rp >= 0)
      return ranking;
  return nullptr;
}

}  // namespace

void NetworkReplayManager::OnFrame() {
  if (mNextWebClientRequestTimer > 0) mNextWebClientRequestTimer -= Time::Delta();
  // The test for an empty queue has to come first, as front() needs an element. The timer starts
  // at 0, so the first batch waits only for IsTimeToUpload.
  if (!mWorkQueue.empty() && mNextWebClientRequestTimer <= 0 && IsTimeToUpload()) Upload(mWorkQueue.front());
}

// The menus have calls of their own, for which the player waits.
bool NetworkReplayManager::IsTimeToUpload() {
  const Ref screens = VexaScreenManager::IfThere();
  return !SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend) &&
         !(screens && screens->CurrentScreen() == ScreenID::Splash) &&
         WebRequestQueueZIZ::Instance().QueueCount() == 0 && PolledNetworkState::IsNetworkConnected();
}

// The batch is the front of mWorkQueue itself, not a copy, and stays there until
// ReplayUploadFinished. Nothing marks it as being sent.
void NetworkReplayManager::Upload(NetworkReplayBatch& batch) {
  NetworkReplayUserState& user = *batch.NetworkReplayUserState;
  // This must happen before the call is built, because both the UserID and the fields are read
  // from this state.
  if (user.CompatibilityMode) user.CaptureCurrentState();
  RaceServer::CallAs(user.UserID, "ziz_results", FieldsOf(batch),
                     {this, &NetworkReplayManager::ReplayUploadFinished});
}

void NetworkReplayManager::ReplayUploadFinished(const ServerReply& reply) {
  // A refusal by the server is final: with status 404 the batch leaves the queue, since sending
  // the same data again would block those behind it. With status 500 it stays in front and is
  // tried again after 60 seconds.
  const bool isRefused = reply.Status >= 400 && reply.Status <= 499;
  if (!reply && !isRefused && reply.Result != ServerReply::Outcome::OtherUser) {
    mNextWebClientRequestTimer = TimeBetweenFailedWebClientRequests;
    return;
  }
  // The batch is removed before the queue is stored; the other way round, the stored queue would
  // still hold it and it would be sent again after a restart.
  mWorkQueue.pop_front();
  SaveWorkQueueToLocalStorage();
  if (reply) TakeResponse(reply.Body);
}

void NetworkReplayManager::TakeResponse(const JsonDict& reply) {
  SeasonServerDatabase::SetLeaderboardStatus(ZizLeaderboardStatus::FromDict(reply));
  const JsonDictPtr ranking = RankingOfSeason(reply);
  // The right side is built in full before the assignment, so it still reads the old Response. If
  // the percentile was 40 and the reply says 35, the previous one becomes 40 and the current one
  // 35.
  Response = {.deltaRP = reply.GetInt("rp_season_delta"),
              .currentSeasonRankPercentile = ranking ? ranking->GetInt("percentile") : -1,
              .previousSeasonRankPercentile = Response.currentSeasonRankPercentile,
              .previousSeasonRank = Response.currentSeasonRank,
              .currentSeasonRP = ranking ? ranking->GetInt("rp") : -1};
  // Without a ranking currentSeasonRP is -1, which must not reach the player's profile.
  if (!ranking) return;
  Player().SetPlayerRP(Response.currentSeasonRP);
}
