/*
 * Joins what the server says of seasons with the game's own events and prizes, to tell how a car
 * stands to them, whether local data lacks something, and which popup to show. Popups are found by
 * name and get the caller's callback in Show. The season-ended one goes by way of
 * ShowChangeOfSeason, which needs two known events to fill its text.
 */
#include "online/seasons/season_utilities.h"

#include <algorithm>

#include "cars/car_info.h"
#include "handover/online.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_server_database.h"
#include "ui/popups/pop_up_manager.h"

AT_START {
  Ask::CanCarBeUnlockedBySeason.AnswerWith(&SeasonUtilities::CanCarBeUnlockedBySeason);
}

static void Show(PopUp popUp, const Callback<>& confirmAction) {
  popUp.ConfirmAction = confirmAction;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

bool SeasonUtilities::IsDataOutOfDate() {
  const auto isEvent = [](int id) { return SeasonEventDatabase::Instance().LocalJsonContainsEvent(id); };
  const auto isPrize = [](int id) { return SeasonPrizeDatabase::Instance().LocalJsonContainsPrize(id); };
  // Event ids are checked for all leaderboards, prize ids only for finished ones, so an unknown
  // prize of a running season doesn't count yet. Without a status list both checks pass.
  return !std::ranges::all_of(SeasonServerDatabase::GetAllEventIDsFromServer(), isEvent) ||
         !std::ranges::all_of(SeasonServerDatabase::GetAllFinishedEventPrizeIDsFromServer(), isPrize);
}

bool SeasonUtilities::HasCarBeenAvailableInShowroomForNSeasons(const CarInfo& car, int seasons) {
  // With 2 for a car of season 5, the question is whether season 7 is no longer a future event.
  return car.CarUnlocksInSeason < 1 ||
         !SeasonEventDatabase::Instance().IsSeasonFutureEvent(car.CarUnlocksInSeason + seasons);
}

// Strictly below the upcoming season: while season 6 is upcoming, a car of 5 passes and one of 6
// doesn't. With no upcoming season known, the answer is false.
bool SeasonUtilities::IsCarPastSeasonPrize(const CarInfo& car) {
  const ZizLeaderboardStatusItem* upcoming = SeasonServerDatabase::GetLeaderboardStatusForUpcommingSeason();
  const SeasonEventMetadata* event =
      upcoming ? SeasonEventDatabase::Instance().GetEvent(upcoming->event_id) : nullptr;
  return event && car.CarUnlocksInSeason < event->SeasonDisplayNumber;
}

bool SeasonUtilities::IsCarCurrentSeasonPrize(const CarInfo& car) {
  const int season = SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  const std::vector<int> bands = SeasonServerDatabase::GetPrizeBands(season);
  if (season == UnsetSeasonValue || bands.empty()) return false;
  // The first car among the best band's prizes decides, and later ones aren't looked at.
  for (const ZizLeaderboardPrizeData& best :
       SeasonServerDatabase::GetPrizesInLeaderboardForBand(season, bands.front()))
    if (const SeasonPrizeMetadata* prize = SeasonPrizeDatabase::Instance().GetPrizeMetadata(best.prize_id);
        prize && prize->Type == SeasonPrizeMetadata::ePrizeType::Car)
      return prize->Data == car.Key;
  return false;
}

void SeasonUtilities::ShowChangeOfSeason(const char* popUpName, int nextLeaderboardID,
                                         const Callback<>& confirmAction) {
  const SeasonEventMetadata* ended = SeasonServerDatabase::GetEventForLeaderboard(
      SeasonServerDatabase::GetMostRecentFinishedSeasonStatusLeaderboardID());
  const SeasonEventMetadata* next = SeasonServerDatabase::GetEventForLeaderboard(nextLeaderboardID);
  if (!ended || !next) return Show(PopUp::Named("Seasons/EndedWithoutNames"), confirmAction);
  PopUp popUp = PopUp::Named(popUpName);
  popUp.FillBody(LocalisationManager::Translate(ended->EventTitle),
                 LocalisationManager::Translate(next->EventTitle));
  Show(popUp, confirmAction);
}

void SeasonUtilities::ShowSeasonEndedPopUp(const Callback<>& confirmAction) {
  const ZizLeaderboardStatusItem* upcoming = SeasonServerDatabase::GetLeaderboardStatusForUpcommingSeason();
  // As long as no status has the id -1, a missing upcoming season leads to the popup without
  // names.
  ShowChangeOfSeason("Seasons/Ended", upcoming ? upcoming->leaderboard_id : UnsetSeasonValue, confirmAction);
}

void SeasonUtilities::ShowMultiplayerUnavailablePopup(const Callback<>& confirmAction) {
  Show(PopUp::Named("Seasons/Unavailable"), confirmAction);
}

void SeasonUtilities::ShowDataOutOfDatePopUp(const Callback<>& confirmAction) {
  Show(PopUp::Named("Seasons/DataOutOfDate"), confirmAction);
}
