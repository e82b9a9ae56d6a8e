// Leads the player through the end of a season and the start of the next.
//
// STAND-IN: there are no seasons.
#pragma once

class WorkshopScreen;

class SeasonFlowManager {
 public:
  static void OnEnteredWorkshop(WorkshopScreen* /*screen*/) {}
  static void OnReceivedRaceResults() {}
  static inline bool EndOfRaceSeasonChangeTriggered = false;
};
