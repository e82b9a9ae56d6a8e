// The races against the bosses that the rules know by name: their ids, by tier.
#pragma once

#include <array>

namespace BossEvents {

constexpr std::array<int, 5> FinalBossEvents = {5383, 4273, 10133, 20133, 30133};  // the last of his three
constexpr std::array<int, 5> ChallengeBossEvents = {5384, 4274, 10134, 20134,
                                                    30134};  // the rematch for his car

}  // namespace BossEvents
