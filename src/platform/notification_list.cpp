/*
 * Holds the waiting notifications in memory while the game runs, and in a file between runs. The
 * first call of OfDesktop reads that file and deletes it. After that, ShowWhatIsDue takes out what
 * has come due and shows it unless the game is in front. On closing, LeaveToDesktop writes the
 * rest back and, where the desktop can remind, leaves it reminders too. Times are whole seconds of
 * the WaitClock, times 1000.
 */
#include "platform/notification_list.h"

#include <algorithm>
#include <limits>

#include "core/wait_clock.h"
#include "engine/app/app.h"
#include "engine/base/at_start.h"
#include "engine/base/clock.h"
#include "engine/base/file.h"
#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/object/frame.h"
#include "platform/android_specific.h"
#include "platform/desktop_reminders.h"

namespace {

struct Kept {
  std::vector<NotificationData> notifications;
  RECORD(notifications)
};

std::string KeptFile() {
  return DataFolder() + "/reminders.json";
}

// What has come due meanwhile was shown while the game was closed.
NotificationList TakeBack() {
  if (AndroidSpecific::RemindsWhileClosed()) DesktopReminders::TakeBack();
  Kept kept;
  if (const auto json = JsonDict::TryRead(ReadFile(KeptFile()).value_or(""))) ReadRecord(*json, kept);
  DeleteFile(KeptFile());
  NotificationList list{std::move(kept.notifications)};
  list.TakeDue();
  return list;
}

void LeaveToDesktop() {
  const NotificationList& list = NotificationList::OfDesktop();
  if (const FileResult written = WriteFile(KeptFile(), list.Json()); !written)
    LogWarning("{0}", written.Error());
  if (!AndroidSpecific::RemindsWhileClosed()) return;
  // The largest int as its seconds, some 68 years, marks a notification that shall never come.
  // Half of it, 1073741823, still tells it apart after years of waiting.
  constexpr int64_t kNever =
      std::numeric_limits<int>::max() / 2;  // seconds; it was twice that when it was set
  std::vector<DesktopReminders::Reminder> reminders;
  for (const NotificationData& record : list.Records) {
    // Carries the wait from the WaitClock over to the device's clock, which the reminders go by: a
    // time of 90000 at second 60 leaves 30.
    const int64_t seconds = record.time / 1000 - WaitClock::Now().UnixSeconds();
    if (seconds < kNever)
      reminders.push_back({DeviceClock::UtcNow().AddSeconds(static_cast<double>(seconds)), record.bodyText});
  }
  DesktopReminders::Leave(reminders);
}

}  // namespace

NotificationList& NotificationList::OfDesktop() {
  static NotificationList list = TakeBack();
  return list;
}

// Whoever plays sees for himself.
static void ShowWhatIsDue() {
  // TakeDue has already removed them, so what comes due while the game is in front goes without a
  // notice.
  for (const NotificationData& due : NotificationList::OfDesktop().TakeDue())
    if (!AndroidSpecific::IsInFront()) AndroidSpecific::ShowNotice(due.bodyText);
}

AT_START {
  Frame::Ended.Add(&ShowWhatIsDue);
  Window::Asleep.Add(&ShowWhatIsDue);
  App::Closed.Add(&LeaveToDesktop);
}

void NotificationList::Add(int number, int secondsAfterNow, Text id, Text body, Text button, int group) {
  const int64_t time = WaitClock::Now().AddSeconds(secondsAfterNow).UnixSeconds() * 1000;
  // Filled in the order of NotificationData's fields; swapped texts would still compile.
  Records.push_back({time, id, body, button, number, false, group});
}

int NotificationList::ReplaceBody(Text id, Text newBody) {
  int replaced = 0;
  for (NotificationData& record : Records) {
    if (record.notificationType != id) continue;
    record.bodyText = newBody;
    ++replaced;
  }
  return replaced;
}

std::vector<NotificationData> NotificationList::TakeDue() {
  if (Records.empty()) return {};
  // At second 100 this is 101000: a record of 101000 is taken, one of 102000 stays.
  const int64_t now = WaitClock::Now().AddSeconds(1).UnixSeconds() * 1000;
  const auto due =
      std::ranges::stable_partition(Records, [now](const auto& record) { return record.time > now; });
  // A copy, for erasing the tail of Records ends the range that due refers to.
  const std::vector<NotificationData> taken(due.begin(), due.end());
  Records.erase(due.begin(), due.end());
  return taken;
}

std::string NotificationList::Json() const {
  std::vector<std::string> objects;
  for (const NotificationData& record : Records) objects.push_back(WriteRecord(record).ToString());
  // The key has to be the field's name in Kept, or TakeBack finds nothing.
  return "{ \"notifications\": [" + Join(objects, ",") + "] }";
}

std::string NotificationList::DebugLog() const {
  std::string text;
  for (const NotificationData& record : Records)
    text += Format("Time:{0}, Number:{1}, Fired:{2}, GroupID:{3}\nTAGID:{4}\nMessage: {5}\nButton:  {6}\n\n",
                   DateTime::FromUnixSeconds(record.time / 1000).ToString(), record.number,
                   record.isFired ? "True" : "False", record.groupId, record.notificationType,
                   record.bodyText, record.buttonText);
  return text;
}
