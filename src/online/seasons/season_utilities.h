// What the seasons say about a car, whether the game knows all that the server names, and the popups with
// which online play is closed.
#pragma once

#include "engine/object/callback.h"

class CarInfo;

class SeasonUtilities {
 public:
  static constexpr int UnsetSeasonValue = -1;

  static bool IsDataOutOfDate();  // the server names a season, or a prize that is due, which we don't have

  // A car that belongs to no season can always be had.
  static bool CanCarBeUnlockedBySeason(const CarInfo& car) {
    return HasCarBeenAvailableInShowroomForNSeasons(car, 0);
  }
  static bool HasCarBeenAvailableInShowroomForNSeasons(const CarInfo& car, int seasons);
  static bool IsCarCurrentSeasonPrize(const CarInfo& car);
  static bool IsCarPastSeasonPrize(const CarInfo& car);

  static void ShowSeasonEndedPopUp(const Callback<>& confirmAction);
  static void ShowMultiplayerUnavailablePopup(const Callback<>& confirmAction);
  static void ShowDataOutOfDatePopUp(const Callback<>& confirmAction);
  // One of content/popups/Seasons.json whose body names the season that has ended and the one on that
  // leaderboard. When one of the two isn't known, it only says that a season is over.
  static void ShowChangeOfSeason(const char* popUpName, int nextLeaderboardID,
                                 const Callback<>& confirmAction);
};
