/*
 * Schedules reminders on the device and answers questions about notifications. The public
 * scheduling calls first check that the player allows notifications, then pass the work to
 * functions of the same name in lower case. The reminders for fuel, race team and daily races are
 * built from text keys, translated and placed under a fixed ID, by which they are found again,
 * updated or removed. Defaults for what the platform has to supply log an error and answer with
 * nothing.
 */
#include "economy/notification_manager.h"

#include <algorithm>

#include "core/metrics_log.h"
#include "core/wait_clock.h"
#include "economy/android_notification_manager.h"
#include "engine/base/at_start.h"
#include "engine/base/log.h"
#include "handover/game_systems.h"
#include "handover/identity.h"
#include "platform/application_manager.h"
#include "profile/player_profile_manager.h"
#include "texts/localisation_manager.h"

namespace {

// Returns nullopt_t because that converts to any optional, so one helper serves all the questions
// below.
std::nullopt_t NotImplemented(const char* question) {
  LogError("{0}() NOT IMPLEMENTED", question);
  return std::nullopt;
}

int WholeSeconds(TimeSpan span) {
  using Limits = std::numeric_limits<int>;
  // Clamped while still 64 bits wide, since a date far away has more seconds than an int holds.
  // The division drops fractions: 9.9 seconds become 9.
  return static_cast<int>(
      std::clamp<int64_t>(span.Ticks() / TimeSpan::kTicksPerSecond, Limits::min(), Limits::max()));
}

}  // namespace

NotificationManager& NotificationManager::Active() {
  // Made on first use, which lets the handlers registered at the start refer to it without caring
  // about order.
  static AndroidNotificationManager manager;
  return manager;
}

// The reminders belong to the player who was logged in, so they are cleared when he leaves.
AT_START {
  Ask::NotificationToken.AnswerWith(
      [] { return NotificationManager::Active().GetNotificationServicesDeviceToken(); });
  PlayerProfileManager::PlayerLeaves.Add(+[] { NotificationManager::Active().ClearAllNotifications(); });
}

void NotificationManager::CreateActiveManager() {
  Active().AskForNotificationPermission();
  Active().OnProfileChanged();
  // Before that the title is still to come, and a welcome would go with it.
  ApplicationManager::DidBecomeActiveEvent.Add(+[] {
    if (GameSystems::SystemsReady) Active().CheckForInactivityStartup();
  });
}

bool NotificationManager::IsEnabled() {
  const PlayerProfile* profile = PlayerProfile::Active();
  return profile && !profile->DisableNotifications;
}

// ---- Scheduling

int NotificationManager::Add(int secondsAfterNow, Text id, Text body, Text button, Group group) {
  // Without a profile, or with notifications turned off, nothing is passed on and -1 is returned.
  // The two functions below keep the same rule.
  return IsEnabled() ? add(secondsAfterNow, id, body, button, group) : -1;
}

int NotificationManager::FindMatchUpdate(int secondsAfterNow, Text id, Text body, Text button, Group group) {
  return IsEnabled() ? findMatchUpdate(secondsAfterNow, id, body, button, group) : -1;
}

int NotificationManager::FindMatchUpdateID(int secondsAfterNow, Text id, Text body, Text button,
                                           Group group) {
  return IsEnabled() ? findMatchUpdateID(secondsAfterNow, id, body, button, group) : -1;
}

// ---- The device

std::string NotificationManager::GetNotificationServicesDeviceToken() {
  NotImplemented(__func__);
  return "";
}
std::optional<std::string> NotificationManager::GetNotificationLocalLaunchTag() {
  // An empty answer means that no notification of this kind started the game, and
  // SendLaunchNotificationMetrics then logs nothing for it.
  return NotImplemented(__func__);
}
std::optional<std::string> NotificationManager::GetNotificationLocalLaunchLang() {
  return NotImplemented(__func__);
}
std::optional<std::string> NotificationManager::GetNotificationRemoteLaunchTag() {
  return NotImplemented(__func__);
}
std::optional<std::string> NotificationManager::GetNotificationRemoteLaunchLang() {
  return NotImplemented(__func__);
}

void NotificationManager::SendLaunchNotificationMetrics() {
  const auto log = [](const char* type, Text tag, const std::optional<std::string>& language) {
    Log::AnEvent(Events::LaunchedWithNotification,
                 {{Parameters::LaunchNotificationType, type},
                  {Parameters::LaunchNotificationTag, tag},
                  {Parameters::LaunchNotificationLang, language.value_or("")}});
  };
  // The tag decides whether there is an event at all; a missing language is logged as an empty
  // text. Local and remote are tested separately.
  if (const auto tag = GetNotificationLocalLaunchTag()) log("local", *tag, GetNotificationLocalLaunchLang());
  if (const auto tag = GetNotificationRemoteLaunchTag())
    log("remote", *tag, GetNotificationRemoteLaunchLang());
}

// ---- Reminders

void NotificationManager::Schedule(const Reminder& reminder, int seconds) {
  const std::string body = LocalisationManager::Translate(reminder.Body);
  const std::string button = LocalisationManager::Translate(reminder.Button);
  // Without a translation for text or button nothing is scheduled, so the player never gets an
  // empty notification.
  if (!body.empty() && !button.empty()) FindMatchUpdateID(seconds, reminder.ID, body, button, reminder.Kind);
}

void NotificationManager::ScheduleOrRemove(const Reminder& reminder, DateTime when) {
  // Seconds. Anything sooner, or already past, removes the reminder instead. That is how a full
  // tank cancels its own: the moment it passes isn't in the future.
  constexpr int kSoonest = 10;
  const int seconds = WholeSeconds(when - WaitClock::Now());
  if (seconds >= kSoonest)
    Schedule(reminder, seconds);
  else
    FindMatchRemoveID(reminder.ID);
}

// Tomorrow evening where he lives, if his prize can still grow then. It grows on the day after his battle, as UTC counts
// days, and that may have begun while he raced.
void NotificationManager::UpdateDailyRaceReminder() {
  // Read once, so that the date and the time of day can't fall on different sides of midnight.
  const DateTime now = WaitClock::Now(), today = now.Date();
  const bool hasBegunToday = Player().DailyBattleLastEventDayOfYear == today.DayOfYear();
  // If he raced on the present UTC day, the next one starts at midnight to come. Otherwise
  // midnight passed since his battle, the day that counts has begun, and the span is zero or
  // negative.
  const TimeSpan untilNextDay = (hasBegunToday ? today.AddDays(1) : today) - now;
  // Uses the player's own clock, unlike the two lines above: 19:00 tomorrow, as a span from now.
  const TimeSpan untilEvening = VexaDateTime::Today().AddDays(1).AddHours(19) - VexaDateTime::Now();
  // The clamp keeps the evening within the first 23 hours of the day that counts. Say he raced
  // today, and it is 15:00 UTC and 7:00 where he lives: that day begins in 9 hours, so the window
  // runs from 9 to 32. His evening is 36 hours away and is moved to 32, an hour before the day
  // ends.
  Schedule({ID_REMINDER, "TEXT_NOTIFICATIONS_DAILYRACESREMINDER",
            "TEXT_NOTIFICATIONS_DAILYRACESREMINDER_ACTION", Group::REMINDER},
           WholeSeconds(std::clamp(untilEvening, untilNextDay, untilNextDay + TimeSpan::FromHours(23))));
}

void NotificationManager::UpdateFuelNotification(DateTime whenFull) {
  // The fuel manager calls this whenever the expected time moves, and the fixed ID lets the new
  // time replace the old one.
  ScheduleOrRemove(
      {ID_FUEL, "TEXT_NOTIFICATIONS_FUELFILLED", "TEXT_NOTIFICATIONS_DAILYRACESREMINDER_ACTION", Group::FUEL},
      whenFull);
}

void NotificationManager::UpdateUnlimitedFuelNotification(DateTime whenToShow) {
  // Shares the group with the daily race reminder but has its own ID, so removing one leaves the
  // other in place.
  ScheduleOrRemove({ID_UNLIMITED_FUEL, "TEXT_NOTIFICATIONS_UNLIMITED_FUEL_REMINDER",
                    "TEXT_NOTIFICATIONS_UNLIMITED_FUEL_REMINDER_ACTION", Group::REMINDER},
                   whenToShow);
}

void NotificationManager::UpdateRaceTeamNotification(DateTime whenToShow) {
  ScheduleOrRemove({ID_RACE_TEAM, "TEXT_NOTIFICATIONS_RACE_TEAM_REMINDER",
                    "TEXT_NOTIFICATIONS_RACE_TEAM_REMINDER_ACTION", Group::REMINDER},
                   whenToShow);
}
