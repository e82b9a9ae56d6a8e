/*
 * Turns written dates into UTC times or Unix seconds, and back. GetDateTimeFromString cuts the
 * text at the first space or T, lets TakeZone strip the zone from the time, reads both parts with
 * ReadNumbers, and subtracts the zone at the end. Text that doesn't fit gives nothing there, and 0
 * from GetUnixTimeStampFromString.
 */
#include "core/date_time_utils.h"

#include <algorithm>
#include <vector>

#include "core/string_utils.h"
#include "core/vexa_date_time.h"
#include "engine/base/file.h"
#include "engine/base/text.h"

namespace {

// Reads "12/25/7" into its numbers; false unless there are only digits between the separators.
bool ReadNumbers(std::string_view text, std::string_view separator, std::vector<int>& numbers) {
  numbers.clear();
  for (const std::string& piece : Split(text, separator)) {
    numbers.push_back(StringConvert::ToInt(piece, -1));
    if (numbers.back() < 0) return false;
  }
  return true;
}

// Takes the zone off the end of a time. Nothing for an unknown one; a time without a zone counts as UTC.
std::optional<TimeSpan> TakeZone(std::string_view& time) {
  for (const std::string_view utc : {"Z", "GMT", "UTC"})
    if (time.ends_with(utc)) {
      time = Trim(time.substr(0, time.size() - utc.size()));
      return TimeSpan();
    }
  const size_t sign = time.find_first_of("+-");
  // The time is left as it stands, so an empty one passes too.
  if (sign == std::string_view::npos) return TimeSpan();
  std::vector<int> numbers;
  // Hours and minutes need the colon: +01:00 gives 1 and 0, while +0100 is one number and is
  // refused.
  if (!ReadNumbers(time.substr(sign + 1), ":", numbers) || numbers.size() != 2 || numbers[0] > 14 ||
      numbers[1] > 59)
    return std::nullopt;
  const TimeSpan zone = TimeSpan::FromMinutes(numbers[0] * 60 + numbers[1]);
  // Read before the next line cuts the sign off the view.
  const bool west = time[sign] == '-';
  time = Trim(time.substr(0, sign));
  return west ? -zone : zone;
}

}  // namespace

int DateTimeUtils::GetUnixTimeStampAtDateTime(DateTime date) {
  // Clamped while still 64 bits wide; narrowing first would wrap a late date round to a wrong one.
  return static_cast<int>(std::clamp<int64_t>(date.UnixSeconds(), INT32_MIN, INT32_MAX));
}

int DateTimeUtils::GetUnixTimeStampNow() {
  return GetUnixTimeStampAtDateTime(VexaDateTime::UtcNow());
}

std::optional<DateTime> DateTimeUtils::GetDateTimeFromString(std::string_view text) {
  text = Trim(text);
  const size_t gap = text.find_first_of(" T");
  const std::string_view dateText = text.substr(0, gap);
  std::string_view timeText = gap == std::string_view::npos ? "" : Trim(text.substr(gap + 1));
  std::vector<int> date, time;
  if (!ReadNumbers(dateText, dateText.find('/') != std::string_view::npos ? "/" : "-", date) ||
      date.size() != 3)
    return std::nullopt;
  // 25/12/15 becomes 15, 12, 25 and then the year 2015. Two-digit years from 50 on belong to the
  // 1900s, so 49 is 2049 and 50 is 1950.
  if (date[0] < 100) {  // the year stands last, and may have two digits
    std::swap(date[0], date[2]);
    if (date[0] < 100) date[0] += date[0] < 50 ? 2000 : 1900;
  }
  // The zone must go before the fraction is cut: in 18:00:00.5+01:00 it stands behind the point
  // and would be lost with it.
  const std::optional<TimeSpan> zone = TakeZone(timeText);
  timeText = timeText.substr(0, timeText.find('.'));  // parts of a second don't matter
  if (!zone ||
      (!timeText.empty() && (!ReadNumbers(timeText, ":", time) || time.size() < 2 || time.size() > 3)))
    return std::nullopt;
  // Fills what wasn't written with zeros: a date alone means midnight, and 18:00 gets 0 seconds.
  time.resize(3);
  try {
    // 18:00 at +01:00 becomes 17:00 UTC. Numbers that DateTime rejects with out_of_range count as
    // no date.
    return DateTime(date[0], date[1], date[2], time[0], time[1], time[2]) - *zone;
  } catch (const std::out_of_range&) {
    return std::nullopt;
  }
}

int DateTimeUtils::GetUnixTimeStampFromString(std::string_view text) {
  const std::optional<DateTime> date = GetDateTimeFromString(text);
  // 0 is also the stamp of the first second of 1970; callers who must tell the two apart need
  // GetDateTimeFromString.
  return date ? GetUnixTimeStampAtDateTime(*date) : 0;
}

std::string DateTimeUtils::GetStringFromUnixTimeStamp(int timeStamp) {
  return GetDateTimeFromUnixTimeStamp(timeStamp).ToString("dd/MM/yy HH:mm:ss");
}

int DateTimeUtils::GetBuildUnixTimeStamp() {
  // On Linux this path leads to the running executable, so the file's own time stands for the
  // build.
  const DateTime written = WhenWritten("/proc/self/exe");
  return written.IsSet() ? GetUnixTimeStampAtDateTime(written) : 0;
}
