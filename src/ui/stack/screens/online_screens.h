// Online races, their leagues and seasons.
#pragma once

#include "ui/stack/screen_key.h"

// clang-format off
#define ONLINE_SCREENS(SCREEN) \
  SCREEN(Leaderboards, 7) \
  SCREEN(PlayerList, 48) \
  SCREEN(RespectRanking, 55) \
  SCREEN(MultiplayerProfile, 57) \
  SCREEN(ConsumableOverview, 62) \
  SCREEN(ConsumableBuy, 63) \
  SCREEN(SeasonInfo, 65) \
  SCREEN(SeasonIntro, 66) \
  SCREEN(SeasonResult, 67) \
  SCREEN(SeasonPrize, 68) \
  SCREEN(SeasonRPChange, 69) \
  SCREEN(MultiplayerVSDummy, 71) \
  SCREEN(MultiplayerUnlock, 72) \
  SCREEN(League, 79) \
  SCREEN(RPInfo, 80)
// clang-format on

SCREEN_NAMES(ONLINE_SCREENS)
