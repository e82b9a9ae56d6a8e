/*
 * Asks the race server for challenges and to make one, and turns its replies into entries and
 * totals. Both requests gather their fields from the current account and the player's profile, and
 * pass the caller's handler on to RaceServer::Call. For a list of challenges, FromReply parses
 * each with RematchEntry::Parse, sorts them and works out the points. Replay times and replay data
 * pass through StrangersReplay on the way in.
 */
#include "online/spare/rematches.h"

#include <algorithm>

#include "core/vexa_platform.h"
#include "data/multiplayer_database.h"
#include "engine/base/text.h"
#include "net/user_manager.h"
#include "online/difficulty_manager.h"
#include "online/replays/strangers_replay.h"
#include "platform/application_version.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"

ZizGetReplayResult ZizGetReplayResult::FromReply(const ServerReply& reply) {
  const JsonDict& body = reply.Body;
  return {StrangersReplay::Time(body.GetFloat("replay_time")),
          StrangersReplay::Speed(body.GetFloat("replay_finish_speed")), body.GetInt("uid"),
          StrangersReplay::Read(body.GetString("replay_data"))};
}

RematchEntry RematchEntry::Parse(const JsonDict& dict) {
  RematchEntry entry{dict.GetInt("utc"),
                     dict.GetInt("challenger_uid"),
                     StrangersReplay::Time(dict.GetFloat("replay_time")),
                     StrangersReplay::Time(dict.GetFloat("challenger_replay_time")),
                     dict.GetInt("rp_awarded"),
                     StrangersReplay::Read(dict.GetString("challenger_replay_data"))};
  // The match id is kept inside the replay, so an entry without a replay goes on without it; its
  // other fields are still filled.
  if (entry.challenger_replay_data)
    entry.challenger_replay_data->playerInfo->MatchId = dict.GetString("match_id");
  return entry;
}

std::string RematchEntry::ToJson() const {
  JsonDict json;
  json.Set("utc", utc);
  json.Set("replay_time", replay_time);
  json.Set("rp_awarded", rp_awarded);
  json.Set("challenger_uid", challenger_uid);
  json.Set("challenger_replay_time", challenger_replay_time);
  json.Set("challenger_replay_data", challenger_replay_data ? challenger_replay_data->ToJson() : "");
  return json.ToString();
}

ZizChallengesResult ZizChallengesResult::FromReply(const ServerReply& reply, int userId) {
  // A failed reply gives an empty result, in which userId isn't filled in either.
  if (!reply) return {};
  std::vector<RematchEntry> items;
  for (const JsonDictPtr& challenge : reply.Body.FindObjects("challenges"))
    items.push_back(RematchEntry::Parse(*challenge));
  // Oldest first by utc; entries with the same time keep the order they were read in.
  std::ranges::stable_sort(items, {}, &RematchEntry::utc);
  // Each total is cut off at 0 by itself, but the difference isn't: 10 won and 45 lost give -35,
  // while a loss of -45 counts as 0.
  const auto rp = [&](const char* key) { return std::max(0, reply.Body.GetInt(key)); };
  return {userId,       std::move(items), rp("rp_season"),
          rp("rp_won"), rp("rp_lost"),    rp("rp_won") - rp("rp_lost")};
}

void NetworkRematchWebRequests::RequestStatus(bool shouldRequestSummary, RaceServer::Handler resultHandler) {
  const Account& account = *UserManager::CurrentAccount();
  JsonDict fields;
  fields.Set("uid", std::to_string(account.UserID()));
  // The field is left out when nothing has been received, so the server isn't sent an empty list.
  if (!Player().Online().LatestReceivedRematchesUTC.empty()) {
    JsonList received;
    for (const int utc : Player().Online().LatestReceivedRematchesUTC) received.Add(utc);
    fields.Set("delete_utcs", received.ToString());
  }
  // The flag is turned round: asking for the summary sends "0".
  fields.Set("single", shouldRequestSummary ? "0" : "1");
  fields.Set("display_name", Player().DisplayName());
  fields.Set("branch", account.AssetDatabaseBranch());
  fields.Set("dt", account.DeviceToken);
  fields.Set("mpt", account.MPToken);
  fields.Set("platform", EnumName(VexaPlatform::Target));
  fields.Set("app_ver", ApplicationVersion::Current());
  fields.Set("replay_version", MultiplayerDatabase::Instance().Configuration.NetworkReplayVersion);
  RaceServer::Call("ziz_challenges", std::move(fields), std::move(resultHandler));
}

void NetworkRematchWebRequests::RequestMakeChallenge(RaceServer::Handler resultHandler) {
  const Account& account = *UserManager::CurrentAccount();
  JsonDict fields;
  fields.Set("uid", std::to_string(account.UserID()));
  // DifficultyManager has to return at least one match for 11, since front() on an empty list is
  // undefined.
  fields.Set("find_replay_time", Format("{0}", DifficultyManager::GetMatches(11).front()));
  fields.Set("replay_pp", std::to_string(Player().GetCurrentCar()->CurrentPPIndex));
  fields.Set("mpt", account.MPToken);
  RaceServer::Call("ziz_make_challenge", std::move(fields), std::move(resultHandler));
}
