// Reminders that the device shows while the game is closed, and the rewards for coming back. Texts are in the
// player's language. The platform in use derives from it.
#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <string>

#include "core/vexa_date_time.h"
#include "engine/base/reflect.h"
#include "engine/object/event.h"

ENUM(NotificationGroupType, NONE, DELIVERY, INACTIVITY, TRASHTALK, REMINDER, FUEL, NEW_TIER_INACTIVITY,
     SPECIAL_OFFERS, FEATURE_EVENT, NEW_SEASON_STARTED, RP_BONUS)

class NotificationManager {
 public:
  using Text = const std::string&;
  using Group = NotificationGroupType;

  static constexpr const char *ID_DELIVERY = "arrival", *ID_INACTIVITY = "Inactivity",
                              *ID_TRASHTALK = "TrashTalk", *ID_REMINDER = "DailyBattle",
                              *ID_FUEL = "FuelFilled", *ID_NEW_TIER_INACTIVITY = "NewTierInactivity",
                              *ID_UNLIMITED_FUEL = "UnlimitedFuel", *ID_RACE_TEAM = "RaceTeam";
  static constexpr int TimeForInactivityReward = 3 * 86400, TimeFarInFuture = std::numeric_limits<int>::max();

  virtual ~NotificationManager() = default;
  static NotificationManager& Active();  // made when it is first asked for
  static void CreateActiveManager();     // from then on, who comes back to the game may be welcomed
  static bool IsEnabled();               // by the player's options

  // ---- Scheduling. Each answers the notification's number, or -1 while they are switched off.
  int Add(int secondsAfterNow, Text id, Text body, Text button, Group group);
  int FindMatchUpdate(int secondsAfterNow, Text id, Text body, Text button,
                      Group group);  // for one with that body
  int FindMatchUpdateID(int secondsAfterNow, Text id, Text body, Text button,
                        Group group);  // for one with that id

  // ---- Taking back, also while they are switched off
  virtual int FindMatchRemove(Text body) { return 0; }
  virtual int FindMatchRemoveID(Text id) { return 0; }
  virtual int FindMatchReplace(Text id, Text newBody) { return 0; }  // it keeps its time
  virtual int Cancel(int number) { return 0; }
  virtual int ClearAllNotifications() { return 0; }
  virtual int ClearWrongLanguageNotifications() { return 0; }
  virtual void ClearNotificationNumber() {}  // on the game's icon

  // ---- The device
  virtual void AskForNotificationPermission() {}
  virtual std::string GetNotificationServicesDeviceToken();
  // Of the notification through which the player came; nothing when he came by himself.
  virtual std::optional<std::string> GetNotificationLocalLaunchTag();
  virtual std::optional<std::string> GetNotificationLocalLaunchLang();
  virtual std::optional<std::string> GetNotificationRemoteLaunchTag();
  virtual std::optional<std::string> GetNotificationRemoteLaunchLang();
  void SendLaunchNotificationMetrics();
  virtual std::string GetScheduledNotificationDebugLog() { return "Not implemented on this platform"; }
  virtual std::string GetScheduledNotificationJSON() { return ""; }

  // ---- Reminders of one kind each. Times are the WaitClock's; one in the past takes them back.
  void UpdateDailyRaceReminder();
  void UpdateFuelNotification(DateTime whenFull);
  void UpdateUnlimitedFuelNotification(DateTime whenToShow);
  void UpdateRaceTeamNotification(DateTime whenToShow);

  // ---- Coming back (notification_manager_rewards.cpp): gold after three days, and cash for who stayed away
  // from a new tier. Both want races in between, and are given only so often.
  static inline bool HaveLaunchedWaiter = false;  // a reward is on its way
  static inline Event<bool> LockCounters;  // cash and gold are shown as they were, until he has read why

  static bool CanGetInactivityReward();
  static bool CanGetNewTierInactivityReward();
  static int SecondsTilNextInactivityReward();
  static int SecondsTilNextNewTierInactivityReward();
  static DateTime NextInactivityReward();
  void OnProfileChanged() { InactivityRewardDue = NextInactivityReward(); }
  DateTime CommitInactivityNotification();  // both answer when their reward is due
  DateTime CommitNewTierInactivityNotification();
  void UpdateNewTierInactivityNotification();
  void ResetNewTierInactivityReward();
  void CheckForInactivityStartup();
  void DoRewardGive(bool inactivity, bool newTier);

  DateTime InactivityRewardDue;

 protected:
  virtual int add(int secondsAfterNow, Text id, Text body, Text button, Group group) { return 0; }
  virtual int findMatchUpdate(int secondsAfterNow, Text id, Text body, Text button, Group group) { return 0; }
  virtual int findMatchUpdateID(int secondsAfterNow, Text id, Text body, Text button, Group group) {
    return 0;
  }

 private:
  // By its id it takes the place of the one before, in whatever language that was set.
  struct Reminder {
    const char *ID, *Body, *Button;  // the last two are text ids
    Group Kind;
  };

  void Schedule(const Reminder& reminder, int seconds);  // never without its texts
  void ScheduleOrRemove(const Reminder& reminder, DateTime when);
};
