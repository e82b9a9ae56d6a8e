/*
 * Joins a racer's card and his run into one JSON text, with the compressed run under "D" and its
 * version under "V" beside the card's keys, and takes such a text apart again.
 */
#include "online/replays/player_replay.h"

#include "core/hasher.h"
#include "engine/base/log.h"
#include "online/replays/network_replay_compress.h"

std::string PlayerReplay::Identifier() const {
  return Format("{0}{1}", playerInfo->VexaUserID(), replayData->finishTime);
}

std::string PlayerReplay::ToJson() const {
  JsonDict json;
  playerInfo->SerialiseToJson(json);
  json.Set("D", NetworkReplayCompress::CreateStringFromReplayData(*this));
  json.Set("V", replayData->replayVersion);
  return json.ToString();
}

std::shared_ptr<PlayerReplay> PlayerReplay::CreateFromJson(std::string_view text) {
  const std::optional<JsonDict> json = JsonDict::TryRead(text);
  if (!json) return nullptr;
  std::string version;
  if (!json->TryGetValue("V", version)) {
    LogWarning("Replay Version not found in replay, defaulting to 1.0.");
    version = "1.0";
  }
  bool isValid = false;
  const auto replay = std::make_shared<PlayerReplay>(
      NetworkReplayCompress::CreateReplayFromString(json->GetString("D"), isValid));
  if (!isValid) return nullptr;
  try {
    // The card is read after the run, since SerialiseFromJson looks at the car key, which only the
    // run supplies, to decide whether the livery may stay.
    replay->playerInfo->SerialiseFromJson(*json);
  } catch (const JsonError&) {  // it comes from other players
    return nullptr;
  }
  replay->replayData->replayVersion = version;
  return replay;
}

const std::string& OpponentInfo::GetHash() {
  // An empty hash means not worked out yet, so later changes to the replay don't alter it.
  if (mHash.empty()) mHash = SHA1::HashString(PlayerReplay->ToJson());
  return mHash;
}
