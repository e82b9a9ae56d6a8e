// Reminders that the device shows while the game is closed, and the rewards for coming back.
#pragma once

#include <string>

#include "core/vexa_date_time.h"

class NotificationManager {
 public:
  static NotificationManager& Active() {
    static NotificationManager manager;
    return manager;
  }
  void AskForNotificationPermission() {}
  std::string GetNotificationServicesDeviceToken() { return ""; }
  void ClearAllNotifications() {}
  void OnRaceCompleted() {}
  // When the next reward is due.
  DateTime CommitInactivityNotification() { return VexaDateTime::UtcNow().AddDays(3); }
  void UpdateNewTierInactivityNotification() {}
};
