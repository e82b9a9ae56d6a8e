// Knows how long the present season of online races still runs.
//
// STAND-IN: it knows of no season.
#pragma once

#include <string>

class SeasonCountdownManager {
 public:
  static void ConnectToSeasonServerDatabase() {}  // listens to what the server tells of seasons
  static bool HasEventStarted(int /*eventID*/) { return false; }
  static std::string GetRemainingTimeString(int /*eventID*/) { return {}; }
};
