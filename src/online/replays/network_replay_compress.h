// A run with the car that made it, as one short line of text:
//
//   Q|M|upgrades|time|speed|car|m|G|throttle on the grid|g|R|gears and nitrous|r
//
// Upgrades and presses are bytes in Base64. Servers keep these lines, so the format can't change.
#pragma once

#include "online/replays/player_replay.h"

namespace NetworkReplayCompress {

std::string CreateStringFromReplayData(const PlayerReplay& replay);
// With as much as could be read, also when it isn't valid.
PlayerReplay CreateReplayFromString(std::string_view text, bool& validReplay);

}  // namespace NetworkReplayCompress
