// What the race server has last told of its leaderboards and of the player's results, joined with the seasons
// that the game knows. Before it has told anything, every answer is empty: no entries, null, false or -1.
// Pointers last until its next reply.
#pragma once

#include "engine/object/event.h"
#include "online/seasons/season_event_metadata.h"
#include "online/seasons/ziz_leaderboards.h"
#include "profile/records/season_prize_identifier.h"

class SeasonServerDatabase {
 public:
  using Statuses = std::vector<ZizLeaderboardStatusItem>;

  // ---- Replies. Each list takes the place of the last one, also when there is none.
  static inline Event<> ServerLeaderboardStatusesUpdated, ServerLeaderboardStandingsUpdated;
  static void SetLeaderboardStatus(std::optional<ZizLeaderboardStatus> newStatus);
  static void SetLeaderboardStandings(std::optional<ZizLeaderboardStandings> newStandings,
                                      std::optional<ZizLeaderboardStatus> newStatus);
  static void ClearAll();  // tells nobody

  // ---- The lists, in the server's order
  static const Statuses& GetAllLeaderboardStatuses();
  static const std::vector<ZizLeaderboardStanding>& GetAllLeaderboardStandings();
  static Statuses GetActiveLeaderboards();
  static Statuses GetInactiveLeaderboards();
  static Statuses GetAllLeaderbordsWithCountdowns();
  static Statuses GetAllSeasonStatusItems();
  static std::vector<int> GetAllEventIDsFromServer();  // each once, as in the next three
  static std::vector<int> GetAllPrizeIDs() {
    return GetUniquePrizeIDsForStatuses(GetAllLeaderboardStatuses());
  }
  static std::vector<int> GetAllFinishedEventPrizeIDsFromServer();
  static std::vector<int> GetUniquePrizeIDsForStatuses(const Statuses& statuses);

  // ---- How things stand
  static bool DoWeHaveStatusAndStandings() { return sStatus && sStandings; }
  static bool AreStandingsUpToDate();  // there is one for each leaderboard that has ended
  static bool IsAnySeasonActive();
  static bool IsDataSpoofed() { return false; }  // nothing in this edition makes seasons up
  static bool LeaderboardIDIsASeason(int leaderboardID);
  static const SeasonEventMetadata* GetEventForLeaderboard(int leaderboardID);
  static const ZizLeaderboardStanding* GetStandingsForLeaderboard(int leaderboardID);
  static const ZizLeaderboardStatusItem* GetLeaderboardStatusForUpcommingSeason();

  // ---- The latest of a kind
  static int GetMostRecentActiveSeasonEventID();
  static int GetMostRecentActiveSeasonLeaderboardID();  // the current season
  static int GetMostRecentFinishedSeasonStatusLeaderboardID();
  static int GetMostRecentSeasonStandingsLeaderboardID();  // while the standings are up to date, as the next
  static int GetMostRecentCompetedSeasonStandingsLeaderboardID();

  // ---- Prizes. A band is named by the rank that it requires; the best comes first.
  static std::vector<int> GetPrizeBands(int leaderboardID);
  // How many places a band reaches down to: what it requires counts from 0.
  static int PlacesIn(int band) { return std::min(band, std::numeric_limits<int>::max() - 1) + 1; }
  static bool IsRunnerUpPrizeBand(int leaderboardID, int prizeBand);  // the last one, or there are none
  static std::vector<ZizLeaderboardPrizeData> GetPrizesInLeaderboardForBand(int leaderboardID, int rank);
  static int GetUnlockRequirementForPrize(const SeasonPrizeIdentifier& prize);

 private:
  static inline std::optional<ZizLeaderboardStatus> sStatus;
  static inline std::optional<ZizLeaderboardStandings> sStandings;
};
