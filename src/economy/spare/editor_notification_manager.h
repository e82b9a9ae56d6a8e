// Keeps notifications in a list of its own, to be looked at where there is no device.
// Would be used by a platform without notifications of its own, in NotificationManager::Active.
#pragma once

#include "economy/notification_manager.h"
#include "platform/notification_list.h"

class EditorNotificationManager : public NotificationManager {
 public:
  int FindMatchRemove(Text body) override { return mList.Remove(&NotificationData::bodyText, body); }
  int Cancel(int number) override { return mList.Remove(&NotificationData::number, number); }
  int ClearAllNotifications() override {
    mList.Records.clear();
    return 0;
  }

  std::string GetNotificationServicesDeviceToken() override { return ""; }
  std::string GetScheduledNotificationDebugLog() override { return mList.DebugLog(); }
  std::string GetScheduledNotificationJSON() override { return mList.Json(); }

 private:
  int add(int seconds, Text id, Text body, Text button, Group group) override {
    mList.Add(static_cast<int>(mList.Records.size()), seconds, id, body, button, static_cast<int>(group));
    return -1;
  }

  NotificationList mList;
};
