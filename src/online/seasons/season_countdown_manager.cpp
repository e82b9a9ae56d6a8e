/*
 * Keeps a countdown for each event that the server reports and answers from it until the next
 * report. New statuses reach NewServerDataArrived, which starts or corrects the countdowns and,
 * when a further season is announced, schedules a notification. Each countdown stores the moment
 * of its end, so nothing has to tick: the time left is worked out from WaitClock when asked for.
 * ConnectToSeasonServerDatabase has to be called before reports arrive here.
 */
#include "online/seasons/season_countdown_manager.h"

#include <algorithm>

#include "core/wait_clock.h"
#include "data/multiplayer_database.h"
#include "economy/notification_manager.h"
#include "online/seasons/season_server_database.h"
#include "texts/localisation_manager.h"

// With DisableSeasonCode the end is a second in the past, but mSeasonStarted is false and keeps
// the manager from using it.
CountdownInfo::CountdownInfo(int secondsFromServer)
    : mSeasonStarted(secondsFromServer != DisableSeasonCode),
      mTimeSeasonFinishes(WaitClock::Now().AddSeconds(secondsFromServer)) {}

int CountdownInfo::GetSecondsRemainingForEvent() const {
  // Stays at 0 after the end, and parts of a second are dropped: 59.9 gives 59.
  return std::max(0, TruncateToInt((mTimeSeasonFinishes - WaitClock::Now()).TotalSeconds()));
}

void CountdownInfo::UpdateRemainingTime(int seconds) {
  const TimeSpan drift = TimeSpan::FromMinutes(5);
  const DateTime end = WaitClock::Now().AddSeconds(seconds);
  // With an end at 12:00, a report of 12:04 is passed over and one of 12:06 replaces it. The
  // comparison is with the stored end, so small shifts in one direction can't add up unnoticed.
  if (mSeasonStarted && (end < mTimeSeasonFinishes - drift || end > mTimeSeasonFinishes + drift))
    mTimeSeasonFinishes = end;
}

void SeasonCountdownManager::ConnectToSeasonServerDatabase() {
  // Removing first keeps the handler from being listed twice, which would run it twice for each
  // report.
  DisconnectFromSeasonServerDatabase();  // the systems may start many times
  SeasonServerDatabase::ServerLeaderboardStatusesUpdated.Add(&NewServerDataArrived);
}

void SeasonCountdownManager::DisconnectFromSeasonServerDatabase() {
  SeasonServerDatabase::ServerLeaderboardStatusesUpdated.Remove(&NewServerDataArrived);
}

void SeasonCountdownManager::NewServerDataArrived() {
  for (const ZizLeaderboardStatusItem& status : SeasonServerDatabase::GetAllLeaderbordsWithCountdowns())
    UpdateEventCountdown(status.event_id, status.finishing_in);
  if (SeasonServerDatabase::GetLeaderboardStatusForUpcommingSeason()) ScheduleNewSeasonNotification();
}

void SeasonCountdownManager::ScheduleNewSeasonNotification() {
  const SeasonServerDatabase::Statuses running = SeasonServerDatabase::GetAllLeaderbordsWithCountdowns();
  const auto first = std::ranges::min_element(running, {}, &ZizLeaderboardStatusItem::finishing_in);
  // The season that ends soonest sets the time. The list may be empty, so the iterator is tested
  // before it is read.
  if (first == running.end() || !first->active) return;
  const int hours = MultiplayerDatabase::Instance().Configuration.HoursUntilNewSeasonNotification;
  constexpr NotificationGroupType kGroup = NotificationGroupType::NEW_SEASON_STARTED;
  // Seconds from now: an end in 7200 seconds and 2 hours of delay give 14400. The 3600.0 makes the
  // sum in double, so it can't overflow an int.
  NotificationManager::Active().FindMatchUpdateID(
      TruncateToInt(first->finishing_in + hours * 3600.0), std::string(EnumName(kGroup)),
      LocalisationManager::Translate("TEXT_NEW_SEASON_STARTED"),
      LocalisationManager::Translate("TEXT_BUTTON_SHOW_ME"), kGroup);
}

void SeasonCountdownManager::UpdateEventCountdown(int eventID, int timeRemaining) {
  // An event already known keeps its countdown, and the new time goes through the five-minute rule
  // instead of replacing it.
  const auto [countdown, isNew] = sEventTimes.try_emplace(eventID, timeRemaining);
  if (!isNew) countdown->second.UpdateRemainingTime(timeRemaining);
}

bool SeasonCountdownManager::HasEventStarted(int eventID) {
  return sEventTimes.contains(eventID) && sEventTimes.at(eventID).HasSeasonStarted();
}

bool SeasonCountdownManager::HasEventEnded(int eventID) {
  // The first test is needed because GetSecondsRemaining also gives 0 for an event that is unknown
  // or hasn't started.
  return HasEventStarted(eventID) && GetSecondsRemaining(eventID) == 0;
}

int SeasonCountdownManager::GetSecondsRemaining(int eventID) {
  return HasEventStarted(eventID) ? sEventTimes.at(eventID).GetSecondsRemainingForEvent() : 0;
}

std::string SeasonCountdownManager::GetRemainingTimeString(int eventID) {
  if (!HasEventStarted(eventID)) return {};
  const int seconds = GetSecondsRemaining(eventID), hours = seconds / 3600, days = hours / 24;
  if (seconds < 1) return LocalisationManager::Translate("TEXT_SEASON_ENDED");
  // Days are whole ones, from two upwards: 71 hours show as 2 days. Below 48 hours the clock is
  // shown, and its hours can pass 24: 100000 seconds give 27:46:40. Under an hour the hours are
  // left out, so 90 seconds give 01:30.
  if (days > 1) return LocalisationManager::Format("TEXT_SEASON_DAYS_REMAINING", days);
  return Format(hours > 0 ? "{0}:{1:D2}:{2:D2}" : "{1:D2}:{2:D2}", hours, seconds / 60 % 60, seconds % 60);
}
