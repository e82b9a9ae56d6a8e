// The player who is signed in to the game platform.
//
// STAND-IN: his id and his alias are empty.
#pragma once

#include <string>

class RaceEventData;

class KettlebyGameCenterController {
 public:
  static std::string CurrentID() { return ""; }
  static std::string CurrentAlias() { return ""; }
  // His best time in seconds over that distance, in the tier of his car; 0 for a race that doesn't count.
  static float GetBestScoreForEvent(const RaceEventData* event);
};
