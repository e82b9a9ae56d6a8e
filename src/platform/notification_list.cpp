#include "platform/notification_list.h"

#include <algorithm>

#include "core/wait_clock.h"
#include "engine/app/window.h"
#include "engine/base/at_start.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/object/frame.h"
#include "platform/android_specific.h"

NotificationList& NotificationList::OfDesktop() {
  static NotificationList list;
  return list;
}

// Whoever plays sees for himself.
static void ShowWhatIsDue() {
  for (const NotificationData& due : NotificationList::OfDesktop().TakeDue())
    if (!AndroidSpecific::IsInFront()) AndroidSpecific::ShowNotice(due.bodyText);
}

AT_START {
  Frame::Ended.Add(&ShowWhatIsDue);
  Window::Asleep.Add(&ShowWhatIsDue);
}

void NotificationList::Add(int number, int secondsAfterNow, Text id, Text body, Text button, int group) {
  const int64_t time = WaitClock::Now().AddSeconds(secondsAfterNow).UnixSeconds() * 1000;
  Records.push_back({time, id, body, button, number, false, group});
}

int NotificationList::ReplaceBody(Text oldBody, Text newBody) {
  int replaced = 0;
  for (NotificationData& record : Records) {
    if (record.bodyText != oldBody) continue;
    record.bodyText = newBody;
    ++replaced;
  }
  return replaced;
}

std::vector<NotificationData> NotificationList::TakeDue() {
  if (Records.empty()) return {};
  const int64_t now = WaitClock::Now().AddSeconds(1).UnixSeconds() * 1000;
  const auto due =
      std::ranges::stable_partition(Records, [now](const auto& record) { return record.time > now; });
  const std::vector<NotificationData> taken(due.begin(), due.end());
  Records.erase(due.begin(), due.end());
  return taken;
}

std::string NotificationList::Json() const {
  std::vector<std::string> objects;
  for (const NotificationData& record : Records) {
    JsonDict object;
    object.Set("time", record.time);
    object.Set("notificationType", record.notificationType);
    object.Set("bodyText", record.bodyText);
    object.Set("buttonText", record.buttonText);
    object.Set("number", record.number);
    object.Set("isFired", record.isFired);
    object.Set("groupId", record.groupId);
    objects.push_back(object.ToString());
  }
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
