// Reminders that the device shows while the game is closed, and the rewards for coming back.
//
// STAND-IN: nothing is scheduled, no race is counted, and no reward is given.
#pragma once

#include <string>

#include "core/vexa_date_time.h"
#include "engine/base/reflect.h"

ENUM(NotificationGroupType, NONE, DELIVERY, INACTIVITY, TRASHTALK, REMINDER, FUEL, NEW_TIER_INACTIVITY,
     SPECIAL_OFFERS, FEATURE_EVENT, NEW_SEASON_STARTED, RP_BONUS)

class NotificationManager {
 public:
  static NotificationManager& Active() {
    static NotificationManager manager;
    return manager;
  }
  static inline bool HaveLaunchedWaiter = false;  // a reward for coming back is on its way
  void CheckForInactivityStartup() {}
  void SendLaunchNotificationMetrics() {}  // when the player came through a reminder
  void AskForNotificationPermission() {}
  std::string GetNotificationServicesDeviceToken() { return ""; }
  void OnProfileChanged() {}

  // Both return the number of the notification, or -1 when there is none. Texts are in the player's language.
  int Add(int /*secondsAfterNow*/, const std::string& /*id*/, const std::string& /*body*/,
          const std::string& /*button*/, NotificationGroupType /*group*/) {
    return -1;
  }
  int FindMatchUpdateID(int /*secondsAfterNow*/, const std::string& /*id*/, const std::string& /*body*/,
                        const std::string& /*button*/, NotificationGroupType /*group*/) {
    return -1;  // takes the place of one with the same id
  }
  bool FindMatchReplace(const std::string& /*id*/, const std::string& /*oldBody*/,
                        const std::string& /*newBody*/) {
    return false;  // whether there was one
  }
  void Cancel(int /*number*/) {}
  void ClearAllNotifications() {}
  // Reminders of one kind each. A time in the past takes them back.
  void UpdateFuelNotification(DateTime /*whenFull*/) {}
  void UpdateUnlimitedFuelNotification(DateTime /*whenToShow*/) {}
  void UpdateRaceTeamNotification(DateTime /*whenToShow*/) {}

  void OnRaceCompleted() {}
  void UpdateDailyRaceReminder() {}
  DateTime CommitInactivityNotification(DateTime stored) { return stored; }  // when the next reward is due
  void UpdateNewTierInactivityNotification() {}
  void DoRewardGive(bool /*inactivity*/, bool /*newTier*/) {}
};
