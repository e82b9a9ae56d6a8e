// Dates of configuration records and messages: texts with the day before the month, and Unix times (seconds
// since 1970, UTC).
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/base/date_time.h"

class DateTimeUtils {
 public:
  static DateTime GetDateTime1970() { return DateTime::FromUnixSeconds(0); }
  static DateTime GetDateTimeFromUnixTimeStamp(int timeStamp) { return DateTime::FromUnixSeconds(timeStamp); }
  // Stops at the last second that an int holds, in 2038.
  static int GetUnixTimeStampAtDateTime(DateTime date);
  static int GetUnixTimeStampNow();

  // 25/12/2015, 25/12/15, 25/12/2015 18:00 or 25/12/2015 18:00:00, also with the year first
  // (2015-12-25T18:00:00). A zone at the end (Z, GMT, +01:00) turns the time into UTC.
  static std::optional<DateTime> GetDateTimeFromString(std::string_view text);
  static int GetUnixTimeStampFromString(std::string_view text);  // 0 when it isn't a date
  static std::string GetStringFromUnixTimeStamp(int timeStamp);  // 25/12/15 18:00:00

  // When this program was built.
  static int GetBuildUnixTimeStamp();
  static std::string GetBuildDateTime() { return GetStringFromUnixTimeStamp(GetBuildUnixTimeStamp()); }

  static int MillisecondsToSeconds(int64_t milliseconds) { return static_cast<int>(milliseconds / 1000); }
  static int64_t SecondsToMilliseconds(int seconds) { return int64_t{seconds} * 1000; }
};
