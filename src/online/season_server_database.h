// What the server has told of the seasons of online races.
//
// STAND-IN: it knows of no season.
#pragma once

class SeasonServerDatabase {
 public:
  static int GetMostRecentActiveSeasonEventID() { return -1; }
};
