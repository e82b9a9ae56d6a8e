// How a league looks, wherever it is shown. Leagues count from 0: bronze, silver, gold.
#pragma once

#include <algorithm>
#include <array>

#include "engine/base/colour.h"

struct LeagueLook {
  const char* Metal;  // as in the names of its pictures
  const char* NameId;
  const char* Badge;
  Colour Light, Main, Dark;

  // Numbers beyond the leagues count as the nearest.
  static const LeagueLook& Of(int league) {
    static constexpr std::array<LeagueLook, 3> kLooks{{
        {"Bronze",
         "TEXT_LEAGUE_BRONZE",
         "Leagues/BadgeBronze",
         {1, 0.82f, 0.65f},
         {0.85f, 0.52f, 0.25f},
         {0.45f, 0.22f, 0.06f}},
        {"Silver",
         "TEXT_LEAGUE_SILVER",
         "Leagues/BadgeSilver",
         {1, 1, 1},
         {0.76f, 0.81f, 0.86f},
         {0.36f, 0.42f, 0.49f}},
        {"Gold",
         "TEXT_LEAGUE_GOLD",
         "Leagues/BadgeGold",
         {1, 0.95f, 0.72f},
         {1, 0.79f, 0.2f},
         {0.64f, 0.39f, 0.01f}},
    }};
    return kLooks[static_cast<size_t>(std::clamp(league, 0, 2))];
  }
};
