/*
 * Fetches leaderboards from the race server and keeps them by ID. Both public requests go through
 * Request, which lets one call run at a time and empties the map. LeaderboardResult then reads the
 * player's own standings before the top tens, which are added to the boards already there. Ranks,
 * RP and percentiles are clamped on the way in. The standing in the latest active season also goes
 * to the replay manager's Response and to the profile.
 */
#include "online/leaderboard_manager.h"

#include <algorithm>

#include "engine/base/text.h"
#include "online/network_replay_manager.h"
#include "online/replays/strangers_replay.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"

namespace {

constexpr size_t kTen = 10;

// No rank and no RP is negative, and two of them can be added.
int Count(const JsonDict& dict, std::string_view key) {
  // Two values at the upper limit add up to 1,999,999,998, which still fits an int.
  return std::clamp(dict.GetInt(key), 0, 999'999'999);
}

void SortByRank(std::vector<EventPeerRanking>& players) {
  std::ranges::stable_sort(players, {}, &EventPeerRanking::rank);
}

void ReadPeers(const JsonDict& personal, EventLeaderboard& board) {
  for (const JsonDictPtr& peer : personal.FindObjects("peers")) {
    // Peers come with a rank relative to the player's, so his must be set before. The lower limit
    // keeps theirs from going negative: at rank 5, a delta of -9 becomes -5 and gives rank 0.
    const int delta = std::clamp(peer->GetInt("delta_rank"), -board.currentSeasonRank, 999'999'999);
    (delta < 1 ? board.peersBelow : board.peersAbove)
        .push_back({.dname = StrangersReplay::Name(peer->GetString("display_name")),
                    .rp = Count(*peer, "rp"),
                    .rank = board.currentSeasonRank + delta});
  }
  SortByRank(board.peersAbove);
  SortByRank(board.peersBelow);
  if (board.peersAbove.size() > kTen)
    board.peersAbove.erase(board.peersAbove.begin(), board.peersAbove.end() - kTen);
  if (board.peersBelow.size() > kTen) board.peersBelow.resize(kTen);
}

}  // namespace

void LeaderboardManager::RequestActiveLeaderboards(bool withTop10) {
  JsonDict fields = RaceServer::Credentials();
  fields.Set("rp_overall", std::to_string(Player().GetPlayerRP()));
  fields.Set("rp_season", std::to_string(Player().GetPlayerRP()));
  fields.Set("display_name", Player().DisplayName());
  fields.Set("send_leaders", withTop10 ? "1" : "0");
  Request("ziz_active_leaderboards", std::move(fields));
}

void LeaderboardManager::RequestPastTopTenLeaderboard(int leaderboardID) {
  JsonDict fields = RaceServer::Credentials();
  fields.Set("leaderboard_id", std::to_string(leaderboardID));
  Request("ziz_past_leaderboard", std::move(fields));
}

void LeaderboardManager::Request(const char* call, JsonDict fields) {
  // Tests and sets the flag in one step. A request made meanwhile is dropped, not queued, and
  // leaves the map alone.
  if (std::exchange(mIsRequesting, true)) return;
  mCurrentLeaderboards.clear();
  RaceServer::Call(call, std::move(fields), {this, &LeaderboardManager::LeaderboardResult});
}

void LeaderboardManager::LeaderboardResult(const ServerReply& reply) {
  const JsonDictPtr rankings = reply.Body.FindDict("rankings");
  // Cleared on failure too, or no further request could be made.
  mIsRequesting = false;
  mHadError = !rankings || !rankings->FindList("personal");
  if (mHadError) return;
  for (const JsonDictPtr& personal : rankings->FindObjects("personal")) ParsePeerData(*personal);
  for (const JsonDictPtr& leaders : rankings->FindObjects("leaders")) ParseTopTenLeaderboard(*leaders);
}

void LeaderboardManager::ParsePeerData(const JsonDict& personal) {
  const int id = personal.GetInt("leaderboard_id");
  const EventLeaderboard* known = GetLeaderboard(id);
  // Request has emptied the map, so a board is known only if an earlier entry of this reply had
  // the same ID. Otherwise the former rank and percentile start from 0.
  EventLeaderboard board = known ? *known : EventLeaderboard();
  board.leaderboard_id = id;
  board.previousSeasonRank = std::exchange(board.currentSeasonRank, Count(personal, "rank"));
  board.previousSeasonRankPercentile =
      std::exchange(board.currentSeasonRankPercentile, std::min(Count(personal, "percentile"), 100));
  board.currentSeasonRP = Count(personal, "rp");
  if (id == SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID()) FileSeasonRank(board);
  board.peersAbove.clear();
  board.peersBelow.clear();
  ReadPeers(personal, board);
  // A new board without a list of peers isn't kept, though its rank may have been filed by then.
  if (known || personal.FindList("peers")) mCurrentLeaderboards[id] = std::move(board);
}

void LeaderboardManager::FileSeasonRank(const EventLeaderboard& board) {
  NetworkReplayServerResponse& response = mReplayManager.Response;
  // Response isn't emptied with the map, so the former rank here can come from an earlier reply.
  response.previousSeasonRank = std::exchange(response.currentSeasonRank, board.currentSeasonRank);
  response.previousSeasonRankPercentile =
      std::exchange(response.currentSeasonRankPercentile, board.currentSeasonRankPercentile);
  Player().RaceRewardNewRank(board.currentSeasonRank);
}

void LeaderboardManager::ParseTopTenLeaderboard(const JsonDict& leaders) {
  const int id = leaders.GetInt("leaderboard_id");
  // Makes the board if there is none, so a top ten doesn't need a standing of the player's. The
  // board stays even when the list is refused for not having ten entries.
  EventLeaderboard& board = mCurrentLeaderboards[id];
  board.leaderboard_id = id;
  const std::vector<JsonDictPtr> entries = leaders.FindObjects("top_ten");
  if (entries.size() != kTen) return;
  board.topTenEntries.clear();
  for (const JsonDictPtr& entry : entries)
    board.topTenEntries.push_back({StrangersReplay::Name(entry->GetString("dname")), entry->GetInt("uid"),
                                   Count(*entry, "rp"), Count(*entry, "rank")});
  SortByRank(board.topTenEntries);
}

const EventLeaderboard* LeaderboardManager::GetLeaderboard(int leaderboardID) const {
  const auto found = mCurrentLeaderboards.find(leaderboardID);
  return found == mCurrentLeaderboards.end() ? nullptr : &found->second;
}

const EventLeaderboard* LeaderboardManager::GetLeaderboardWithHighestID() const {
  // The map is sorted by ID, so the last entry has the highest: of 3 and 7, it is 7. An ID of 0 or
  // less gives null.
  const auto highest = mCurrentLeaderboards.rbegin();
  return highest != mCurrentLeaderboards.rend() && highest->first > 0 ? &highest->second : nullptr;
}

std::optional<EventLeaderboard> LeaderboardManager::CreateDummyLeaderboardData(int leaderboardID) {
  if (leaderboardID == -1) return std::nullopt;
  constexpr int kRank = 25;
  const auto player = [](int number, int rp, int rank) {
    return EventPeerRanking{Format("Player #{0}", number), 0, rp, rank};
  };
  EventLeaderboard board;
  board.leaderboard_id = leaderboardID;
  board.previousSeasonRank = board.previousSeasonRankPercentile = kRank;
  // RP falls by ten with each rank, from 10000 at rank 1 to 9910 at rank 10.
  for (int i = 0; i < 10; ++i) board.topTenEntries.push_back(player(i, 10000 - 10 * i, i + 1));
  for (int away = 1; away <= 3; ++away) {
    board.peersAbove.push_back(player(kRank - away, 200 - away, kRank - away));
    board.peersBelow.push_back(player(kRank + away, 200 - away, kRank + away));
  }
  return board;
}
