// One prize that was won on one leaderboard.
#pragma once

#include "engine/base/reflect.h"

struct SeasonPrizeIdentifier {
  int PrizeID = -1;
  int LeaderboardID = 0;

  bool operator==(const SeasonPrizeIdentifier&) const = default;

  void VisitFields(FieldVisitor& fields) { fields("spld", LeaderboardID)("sppd", PrizeID); }
};
