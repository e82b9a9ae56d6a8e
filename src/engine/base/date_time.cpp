/*
 * Counts time in ticks of 100 nanoseconds: a TimeSpan is a signed number of them, a DateTime the
 * number since the first day of year 1. The calendar parts are worked out from that number through
 * std::chrono whenever they are asked for. Sums go through Saturated, and DateTime's are then held
 * between its first and last date. ToString and Parse walk a pattern with the same FieldAt, so
 * that what one writes the other can read.
 */
#include "engine/base/date_time.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <limits>
#include <stdexcept>

#include "engine/base/text.h"

namespace {

using std::chrono::days;
using std::chrono::sys_days;
using std::chrono::year_month_day;

constexpr int64_t kTicksPerDay = 86400 * TimeSpan::kTicksPerSecond;
constexpr sys_days kFirstDay = std::chrono::year(1) / 1 / 1;
// The 719,162 days from the first day of year 1 to the start of 1970, in ticks.
constexpr int64_t kUnixStart = (sys_days() - kFirstDay).count() * kTicksPerDay;

year_month_day CalendarOf(int64_t ticks) {
  // The division cuts towards zero, which is the right day only for ticks that aren't negative.
  return kFirstDay + days(ticks / kTicksPerDay);
}

int64_t Saturated(int64_t a, int64_t b) {
  int64_t sum;
  if (!__builtin_add_overflow(a, b, &sum)) return sum;
  // A sum overflows only when both have the same sign, so the sign of a tells which end was
  // passed.
  return a < 0 ? std::numeric_limits<int64_t>::min() : std::numeric_limits<int64_t>::max();
}

struct DateField {
  std::string_view Letters;
  int Index;  // year, month, day, hour, minute, second
};
// The first match wins: yyyy has to stand before yy, or a long year would be read as two short
// ones. Case tells months from minutes.
constexpr DateField kDateFields[] = {{"yyyy", 0}, {"yy", 0}, {"MM", 1}, {"dd", 2},
                                     {"HH", 3},   {"mm", 4}, {"ss", 5}};

const DateField* FieldAt(std::string_view pattern) {
  for (const DateField& field : kDateFields)
    if (pattern.starts_with(field.Letters)) return &field;
  return nullptr;
}

}  // namespace

// ---- TimeSpan

TimeSpan TimeSpan::FromSeconds(double seconds) {
  const double ticks = std::nearbyint(seconds * kTicksPerSecond);
  // NaN becomes an empty span. The bounds below are 2^63 as a double, which no longer fits an
  // int64_t, so they have to be caught before the cast.
  if (std::isnan(ticks)) return {};
  if (ticks >= 9.2233720368547748e18) return TimeSpan(std::numeric_limits<int64_t>::max());
  if (ticks <= -9.2233720368547748e18) return TimeSpan(std::numeric_limits<int64_t>::min());
  return TimeSpan(static_cast<int64_t>(ticks));
}

TimeSpan TimeSpan::operator-() const {
  // The smallest value has no positive counterpart; negating it would overflow.
  return TimeSpan(mTicks == std::numeric_limits<int64_t>::min() ? std::numeric_limits<int64_t>::max()
                                                                : -mTicks);
}

TimeSpan TimeSpan::operator+(TimeSpan other) const {
  return TimeSpan(Saturated(mTicks, other.mTicks));
}

std::string TimeSpan::ToString() const {
  // The sign is written once and the parts are taken from the positive size, since they would each
  // be negative otherwise. Minus 90061.5 seconds give -1.01:01:01.5000000.
  const TimeSpan size = mTicks < 0 ? -*this : *this;
  std::string text = mTicks < 0 ? "-" : "";
  if (size.Days() > 0) text += Format("{0}.", size.Days());
  text += Format("{0:00}:{1:00}:{2:00}", size.Hours(), size.Minutes(), size.Seconds());
  if (const int64_t rest = size.mTicks % kTicksPerSecond) text += Format(".{0:0000000}", rest);
  return text;
}

// ---- DateTime

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second) {
  const year_month_day date = std::chrono::year(year) / month / day;
  // ok() knows the months and leap years: it takes 29 February 2024, but not 2023. It would also
  // take the year 0 and earlier ones, so the year is checked on its own.
  if (!date.ok() || year < 1 || year > 9999 || hour < 0 || hour > 23 || minute < 0 || minute > 59 ||
      second < 0 || second > 59)
    throw std::out_of_range(Format("There is no {0:0000}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", year, month,
                                   day, hour, minute, second));
  mTicks = (sys_days(date) - kFirstDay).count() * kTicksPerDay +
           (hour * 3600 + minute * 60 + second) * TimeSpan::kTicksPerSecond;
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  return DateTime(kUnixStart) + TimeSpan::FromSeconds(static_cast<double>(seconds));
}

int64_t DateTime::UnixSeconds() const {
  return (mTicks - kUnixStart) / TimeSpan::kTicksPerSecond;
}
int DateTime::Year() const {
  return static_cast<int>(CalendarOf(mTicks).year());
}
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(CalendarOf(mTicks).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(CalendarOf(mTicks).day()));
}
int DateTime::DayOfYear() const {
  // The first of January is 0 days after itself, so 1 is added: the first of February is day 32.
  return (Date() - DateTime(Year(), 1, 1)).Days() + 1;
}

DateTime DateTime::operator+(TimeSpan span) const {
  const int64_t ticks = Saturated(mTicks, span.Ticks());
  // Keeps every sum within the years 1 to 9999, which CalendarOf and the four digits of a year
  // rely on. A day before the minimum is the minimum again.
  return DateTime(ticks < 0 ? 0 : ticks > kMaxTicks ? kMaxTicks : ticks);
}

DateTime DateTime::operator-(TimeSpan span) const {
  return *this + -span;
}

std::string DateTime::ToString(std::string_view pattern) const {
  const int values[] = {Year(), Month(), Day(), Hour(), Minute(), Second()};
  std::string text;
  while (!pattern.empty()) {
    const DateField* field = FieldAt(pattern);
    if (field) {
      // Each value gets four digits, of which the field takes its last ones: for yy, 2024 gives
      // 24; for MM, 7 becomes 0007 and then 07.
      const std::string digits = Format("{0:0000}", values[field->Index]);
      text += digits.substr(4 - field->Letters.size());
    } else {
      text += pattern[0];
    }
    pattern.remove_prefix(field ? field->Letters.size() : 1);
  }
  return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
  // What the pattern doesn't name keeps these values: a date alone is read as midnight.
  int values[] = {1, 1, 1, 0, 0, 0};
  while (!pattern.empty()) {
    const DateField* field = FieldAt(pattern);
    const size_t length = field ? field->Letters.size() : 1;
    if (text.size() < length) return std::nullopt;
    if (field) {
      int& value = values[field->Index];
      const char* end = text.data() + length;
      // from_chars would take -5 as two characters of a number, so a minus is refused first. It
      // also has to reach the end of the field: 7/ isn't a month.
      if (text[0] == '-' || std::from_chars(text.data(), end, value).ptr != end) return std::nullopt;
      // 49 means 2049, and 50 means 1950.
      if (field->Letters == "yy") value += value < 50 ? 2000 : 1900;
    } else if (text[0] != pattern[0]) {
      return std::nullopt;
    }
    text.remove_prefix(length);
    pattern.remove_prefix(length);
  }
  if (!text.empty()) return std::nullopt;
  try {
    // The constructor judges the whole date, so the 30th of February ends as nothing here.
    return DateTime(values[0], values[1], values[2], values[3], values[4], values[5]);
  } catch (const std::out_of_range&) {
    return std::nullopt;
  }
}
