/*
 * Holds the server's last two lists in static state and answers questions by scanning them, with
 * nothing cached. A setter replaces its list whole and then raises an event, so listeners read the
 * new data through the same getters. Whether a leaderboard is a season takes a join: its id finds
 * a status, whose event id finds the event in the game's own data. The templates at the top do the
 * filtering, the first match and the highest id for the methods below.
 */
#include "online/seasons/season_server_database.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "online/seasons/season_event_database.h"

namespace {

using Database = SeasonServerDatabase;
using Status = ZizLeaderboardStatusItem;
using Standing = ZizLeaderboardStanding;

// Looks the status up again by its id, so when two entries share an id, the first one's event
// decides for both.
bool IsSeason(const Status& status) {
  return Database::LeaderboardIDIsASeason(status.leaderboard_id);
}

bool IsActiveSeason(const Status& status) {
  return status.active && IsSeason(status);
}

template <class Test>
Database::Statuses Those(Test test) {
  Database::Statuses those;
  std::ranges::copy_if(Database::GetAllLeaderboardStatuses(), std::back_inserter(those), test);
  return those;
}

template <class Item, class Test>
const Item* First(const std::vector<Item>& items, Test test) {
  const auto found = std::ranges::find_if(items, test);
  return found == items.end() ? nullptr : &*found;
}

template <class Item>
const Item* OfLeaderboard(const std::vector<Item>& items, int leaderboardID) {
  return First(items, [&](const Item& item) { return item.leaderboard_id == leaderboardID; });
}

// Gives -1 when no item passes the test, and at least 0 when one does: ids 3, 7 and 5 give 7, a
// lone -4 gives 0.
template <class Item, class Test>
int Latest(const std::vector<Item>& items, int Item::* id, Test test) {
  int latest = -1;
  for (const Item& item : items)
    if (test(item)) latest = std::max({latest, 0, item.*id});
  return latest;
}

}  // namespace

// ---- Replies

void Database::SetLeaderboardStatus(std::optional<ZizLeaderboardStatus> newStatus) {
  sStatus = std::move(newStatus);
  ServerLeaderboardStatusesUpdated();
}

// The order matters to listeners: those of the statuses event run while the old standings are
// still in place, and those of the standings event find both lists replaced.
void Database::SetLeaderboardStandings(std::optional<ZizLeaderboardStandings> newStandings,
                                       std::optional<ZizLeaderboardStatus> newStatus) {
  SetLeaderboardStatus(std::move(newStatus));
  sStandings = std::move(newStandings);
  ServerLeaderboardStandingsUpdated();
}

// The queue in SeasonPrizeSystemManager isn't emptied by this, since no event reaches it; its
// OnUserChanged does that.
void Database::ClearAll() {
  sStatus.reset();
  sStandings.reset();
}

// ---- The lists

const Database::Statuses& Database::GetAllLeaderboardStatuses() {
  static const Statuses none;
  return sStatus ? sStatus->Items : none;
}

const std::vector<Standing>& Database::GetAllLeaderboardStandings() {
  static const std::vector<Standing> none;
  return sStandings ? sStandings->Items : none;
}

Database::Statuses Database::GetActiveLeaderboards() {
  return Those(&Status::active);
}

Database::Statuses Database::GetInactiveLeaderboards() {
  return Those([](const Status& status) { return !status.active; });
}

Database::Statuses Database::GetAllLeaderbordsWithCountdowns() {
  return Those(&Status::HasCountdown);
}

Database::Statuses Database::GetAllSeasonStatusItems() {
  return Those(IsSeason);
}

std::vector<int> Database::GetAllEventIDsFromServer() {
  std::vector<int> ids;
  for (const Status& status : GetAllLeaderboardStatuses()) AddOnce(ids, status.event_id);
  return ids;
}

std::vector<int> Database::GetAllFinishedEventPrizeIDsFromServer() {
  return GetUniquePrizeIDsForStatuses(Those(&Status::IsFinished));
}

std::vector<int> Database::GetUniquePrizeIDsForStatuses(const Statuses& statuses) {
  std::vector<int> ids;
  for (const Status& status : statuses)
    for (const ZizLeaderboardPrizeData& prize : status.prizes) AddOnce(ids, prize.prize_id);
  return ids;
}

// ---- How things stand

bool Database::AreStandingsUpToDate() {
  // An empty status list counts as up to date. When leaderboards 4 and 5 have finished and only 4
  // has a standing, the answer is false.
  return DoWeHaveStatusAndStandings() && std::ranges::none_of(sStatus->Items, [](const Status& status) {
           return status.IsFinished() && !GetStandingsForLeaderboard(status.leaderboard_id);
         });
}

bool Database::IsAnySeasonActive() {
  return std::ranges::any_of(GetAllLeaderboardStatuses(), [](const Status& status) {
    return status.leaderboard_id != 0 && IsActiveSeason(status);
  });
}

bool Database::LeaderboardIDIsASeason(int leaderboardID) {
  const SeasonEventMetadata* event = GetEventForLeaderboard(leaderboardID);
  return event && event->EventType == SeasonEventType::Season;
}

const SeasonEventMetadata* Database::GetEventForLeaderboard(int leaderboardID) {
  const Status* status = OfLeaderboard(GetAllLeaderboardStatuses(), leaderboardID);
  return status ? SeasonEventDatabase::Instance().GetEvent(status->event_id) : nullptr;
}

const Standing* Database::GetStandingsForLeaderboard(int leaderboardID) {
  return OfLeaderboard(GetAllLeaderboardStandings(), leaderboardID);
}

const Status* Database::GetLeaderboardStatusForUpcommingSeason() {
  return First(GetAllLeaderboardStatuses(),
               [](const Status& status) { return status.IsUpcoming() && IsSeason(status); });
}

// ---- The latest of a kind

int Database::GetMostRecentActiveSeasonEventID() {
  // The highest event id need not belong to the highest leaderboard id: with event 30 on
  // leaderboard 8 and event 12 on 9, this gives 30 and the next method 9.
  return Latest(GetAllLeaderboardStatuses(), &Status::event_id, IsActiveSeason);
}

int Database::GetMostRecentActiveSeasonLeaderboardID() {
  return Latest(GetAllLeaderboardStatuses(), &Status::leaderboard_id, IsActiveSeason);
}

int Database::GetMostRecentFinishedSeasonStatusLeaderboardID() {
  return Latest(GetAllLeaderboardStatuses(), &Status::leaderboard_id,
                [](const Status& status) { return status.IsFinished() && IsSeason(status); });
}

int Database::GetMostRecentSeasonStandingsLeaderboardID() {
  // This test also guarantees that sStandings holds a list before it is dereferenced below.
  if (!AreStandingsUpToDate()) return -1;
  return Latest(sStandings->Items, &Standing::leaderboard_id, [](const Standing&) { return true; });
}

int Database::GetMostRecentCompetedSeasonStandingsLeaderboardID() {
  if (!AreStandingsUpToDate()) return -1;
  return Latest(sStandings->Items, &Standing::leaderboard_id,
                [](const Standing& standing) { return standing.did_compete == 1; });
}

// ---- Prizes

std::vector<int> Database::GetPrizeBands(int leaderboardID) {
  // Nothing is sorted here: the bands stand in the order of the server's prizes, and
  // IsCarCurrentSeasonPrize takes front() as the best. Rank requirements 0, 0, 9 and 99 give 0, 9,
  // 99.
  std::vector<int> bands;
  if (const Status* status = OfLeaderboard(GetAllLeaderboardStatuses(), leaderboardID))
    for (const ZizLeaderboardPrizeData& prize : status->prizes)
      if (prize.IsForRank()) AddOnce(bands, prize.requirement);
  return bands;
}

bool Database::IsRunnerUpPrizeBand(int leaderboardID, int prizeBand) {
  const std::vector<int> bands = GetPrizeBands(leaderboardID);
  return bands.empty() || bands.back() == prizeBand;
}

// The rank must equal the requirement: with bands 0 and 9, a rank of 5 finds nothing, so pass a
// value from GetPrizeBands.
std::vector<ZizLeaderboardPrizeData> Database::GetPrizesInLeaderboardForBand(int leaderboardID, int rank) {
  std::vector<ZizLeaderboardPrizeData> prizes;
  for (const Status& status : GetAllLeaderboardStatuses())
    for (const ZizLeaderboardPrizeData& prize : status.prizes)
      if (status.leaderboard_id == leaderboardID && prize.IsForRank() && prize.requirement == rank)
        prizes.push_back(prize);
  return prizes;
}

// Takes the first entry with that prize, whether or not it is for a rank; -1 means that the
// leaderboard or the prize isn't listed.
int Database::GetUnlockRequirementForPrize(const SeasonPrizeIdentifier& prize) {
  const Status* status = OfLeaderboard(GetAllLeaderboardStatuses(), prize.LeaderboardID);
  if (!status) return -1;
  const auto found = std::ranges::find(status->prizes, prize.PrizeID, &ZizLeaderboardPrizeData::prize_id);
  return found == status->prizes.end() ? -1 : found->requirement;
}
