// Leaves notifications to the device, which is asked by name (desktop_activity.h).
#pragma once

#include "economy/notification_manager.h"
#include "platform/desktop_activity.h"

class AndroidNotificationManager : public NotificationManager {
 public:
  int FindMatchRemove(Text body) override { return Ask("FindMatchRemove", body); }
  int FindMatchRemoveID(Text id) override { return Ask("FindMatchRemoveID", id); }
  int FindMatchReplace(Text /*id*/, Text oldBody, Text newBody) override {
    return Ask("FindMatchReplace", oldBody, newBody);
  }
  int Cancel(int number) override { return Ask("Cancel", number); }
  int ClearAllNotifications() override { return Ask("ClearAllNotifications"); }

  std::string GetNotificationServicesDeviceToken() override { return Ask<std::string>("GetDeviceToken"); }
  std::optional<std::string> GetNotificationLocalLaunchTag() override { return std::nullopt; }
  std::optional<std::string> GetNotificationRemoteLaunchTag() override { return std::nullopt; }
  std::string GetScheduledNotificationDebugLog() override {
    return Ask<std::string>("GetScheduledNotificationDebugLog");
  }
  std::string GetScheduledNotificationJSON() override {
    return Ask<std::string>("GetScheduledNotificationJSON");
  }

 private:
  int add(int seconds, Text id, Text body, Text button, Group group) override {
    return Ask("Add", seconds, id, body, button, static_cast<int>(group));
  }
  int findMatchUpdate(int seconds, Text id, Text body, Text button, Group group) override {
    return Ask("FindMatchUpdate", seconds, id, body, button, static_cast<int>(group));
  }
  int findMatchUpdateID(int seconds, Text id, Text body, Text button, Group group) override {
    return Ask("FindMatchUpdateID", seconds, id, body, button, static_cast<int>(group));
  }

  template <class Result = int, class... Arguments>
  static Result Ask(Text operation, Arguments... arguments) {
    return DesktopActivity::Call<Result>("_nativeNotification" + operation, std::move(arguments)...);
  }
};
