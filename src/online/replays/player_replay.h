// One racer's card together with one of his runs: what is stored, sent to the race server, and raced against.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "cars/trials/network_replay_data.h"
#include "engine/object/object.h"
#include "online/replays/player_info.h"

class OpponentCard;

struct PlayerReplay {
  std::shared_ptr<PlayerInfo> playerInfo = std::make_shared<PlayerInfo>();
  std::shared_ptr<NetworkReplayData> replayData = std::make_shared<NetworkReplayData>();

  std::string Identifier() const;
  std::string ToJson() const;
  static std::shared_ptr<PlayerReplay> CreateFromJson(std::string_view text);  // null for what isn't one
};

// An entry in the list of opponents.
class OpponentInfo {
 public:
  const std::string& GetHash();  // of the replay as it was when this was first asked
  std::string ToString() const { return PlayerReplay->playerInfo->ToString(); }

  std::shared_ptr<::PlayerReplay> PlayerReplay;
  Ref<OpponentCard> Card;  // once it is drawn
  bool Defeated = false;

 private:
  std::string mHash;
};
