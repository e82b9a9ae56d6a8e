// Knows how long each season still runs, between two replies of the server.
#pragma once

#include <map>
#include <string>

#include "engine/base/date_time.h"

class CountdownInfo {
 public:
  static constexpr int DisableSeasonCode = -1;  // in place of the seconds: it never starts

  explicit CountdownInfo(int secondsFromServer);
  bool HasSeasonStarted() const { return mSeasonStarted; }
  int GetSecondsRemainingForEvent() const;
  void UpdateRemainingTime(int seconds);  // a small difference is passed over, so that the clock doesn't jump

 private:
  bool mSeasonStarted;
  DateTime mTimeSeasonFinishes;
};

class SeasonCountdownManager {
 public:
  static void ConnectToSeasonServerDatabase();  // listens to what the server tells of seasons
  static void DisconnectFromSeasonServerDatabase();

  static void UpdateEventCountdown(int eventID, int timeRemaining);
  static bool HasEventStarted(int eventID);
  static bool HasEventEnded(int eventID);                  // one without a countdown goes on
  static int GetSecondsRemaining(int eventID);             // 0 unless it has started
  static std::string GetRemainingTimeString(int eventID);  // empty unless it has started

 private:
  static void NewServerDataArrived();
  static void ScheduleNewSeasonNotification();

  static inline std::map<int, CountdownInfo> sEventTimes;
};
