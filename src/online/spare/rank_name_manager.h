// Titles for ranks in online races: the higher the rank, the later the title.
// Would be used by a profile or a ranking that gives titles.
#pragma once

class RankNameManager {
 public:
  static const char* GetRankName(int rank);  // from 0; the last title is for all above it, too
};
