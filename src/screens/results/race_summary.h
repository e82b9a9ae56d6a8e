// The last race as its reward screen tells it, and how far it has been booked. The screen is built anew whenever
// the player comes back to it; this stays the same until the next race, so nothing is paid twice or told
// differently.
#pragma once

#include <memory>
#include <optional>
#include <string>

#include "economy/race_reward.h"
#include "race/race_results_data.h"

struct RaceSummary {
  static std::shared_ptr<RaceSummary> OfLastRace();  // asked first before the race is booked
  static std::shared_ptr<RaceSummary> Sample();      // to look at; there is nothing left to book in it

  static std::string TimeText(float seconds);  // "11.772 s", or a dash for none

  RaceResultsData You;
  std::optional<RaceResultsData> Them;  // none when he wasn't there, or has no time
  RaceResultsData LastBest;             // of this car, before this race; zeros without one
  std::string PlayerName, RivalName;    // in capitals
  bool IsNewBest = false;
  RaceReward Reward;      // once it is paid
  std::string CarWon;     // a boss's: the short name. Empty for any other race.
  std::string HiredHelp;  // online, for measurements: "C", and a digit for each member of the race team

  // ---- Each is done once, in this order
  bool IsBooked = false;
  bool IsAnnounced = false;
  bool IsShown = false;  // the top bar has been allowed to count it
  bool IsInSeason = false;
  bool IsInStreak = false;
};
