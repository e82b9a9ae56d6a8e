// Notifications that wait for their time. The desktop shows them to whoever looks at something else by then, or has
// closed the game.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/reflect.h"

struct NotificationData {
  int64_t time = 0;              // milliseconds since 1970, by the WaitClock
  std::string notificationType;  // its id
  std::string bodyText, buttonText;
  int number = 0;
  bool isFired = false;
  int groupId = 0;

  RECORD(time, notificationType, bodyText, buttonText, number, isFired, groupId)
};

class NotificationList {
 public:
  using Text = const std::string&;

  static NotificationList& OfDesktop();  // kept from one run of the game to the next

  void Add(int number, int secondsAfterNow, Text id, Text body, Text button, int group);
  // Both answer how many there were.
  template <class Value>
  int Remove(Value NotificationData::* field, const Value& value) {
    return static_cast<int>(
        std::erase_if(Records, [&](const NotificationData& each) { return each.*field == value; }));
  }
  int ReplaceBody(Text id, Text newBody);
  // Those whose time has come, and they no longer wait. A second early: what comes due takes its reminder back.
  std::vector<NotificationData> TakeDue();

  std::string Json() const;
  std::string DebugLog() const;

  std::vector<NotificationData> Records;
};
