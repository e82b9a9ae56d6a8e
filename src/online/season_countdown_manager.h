// Knows how long the present season of online races still runs.
//
// STAND-IN: it knows of no season.
#pragma once

class SeasonCountdownManager {
 public:
  static void ConnectToSeasonServerDatabase() {}  // listens to what the server tells of seasons
};
