// Leaves notifications to the desktop.
#pragma once

#include <utility>

#include "economy/notification_manager.h"
#include "platform/notification_list.h"

// Passes searches, cancellations and additions on to the NotificationList that OfDesktop()
// returns, and counts up the numbers by which notifications are told apart. The private overrides
// end in add(), which hands out the next number and returns it; Cancel() takes such a number. The
// device token and the launch tags have nothing behind them here and come back empty.
class AndroidNotificationManager : public NotificationManager {
 public:
  int FindMatchRemove(Text body) override { return mList.Remove(&NotificationData::bodyText, body); }
  int FindMatchRemoveID(Text id) override { return mList.Remove(&NotificationData::notificationType, id); }
  int FindMatchReplace(Text id, Text newBody) override { return mList.ReplaceBody(id, newBody); }
  int Cancel(int number) override { return mList.Remove(&NotificationData::number, number); }
  int ClearAllNotifications() override { return static_cast<int>(std::exchange(mList.Records, {}).size()); }

  std::string GetNotificationServicesDeviceToken() override { return ""; }
  std::optional<std::string> GetNotificationLocalLaunchTag() override { return std::nullopt; }
  std::optional<std::string> GetNotificationRemoteLaunchTag() override { return std::nullopt; }
  std::string GetScheduledNotificationDebugLog() override { return mList.DebugLog(); }
  std::string GetScheduledNotificationJSON() override { return mList.Json(); }

 private:
  int add(int seconds, Text id, Text body, Text button, Group group) override {
    mList.Add(++mLastNumber, seconds, id, body, button, static_cast<int>(group));
    return mLastNumber;
  }
  int findMatchUpdate(int seconds, Text id, Text body, Text button, Group group) override {
    // What has the same body goes first, so the update replaces it under a new number; without a
    // match this is a plain add.
    FindMatchRemove(body);
    return add(seconds, id, body, button, group);
  }
  int findMatchUpdateID(int seconds, Text id, Text body, Text button, Group group) override {
    FindMatchRemoveID(id);
    return add(seconds, id, body, button, group);
  }

  NotificationList& mList = NotificationList::OfDesktop();
  // Counting goes on from the last record already in the list: after number 7 comes 8, and an
  // empty list starts with 1.
  int mLastNumber = mList.Records.empty() ? 0 : mList.Records.back().number;
};
