// Dates and spans of time, exact to 100 nanoseconds. Sums stop at the first and the last date instead of
// wrapping. A date knows nothing of time zones: whoever makes one says whether it is UTC or local (clock.h).
#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

class TimeSpan {
 public:
  static constexpr int64_t kTicksPerSecond = 10'000'000;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : mTicks(ticks) {}
  // Fractions count; what is too long becomes the longest span.
  static TimeSpan FromDays(double days) { return FromSeconds(days * 86400); }
  static TimeSpan FromHours(double hours) { return FromSeconds(hours * 3600); }
  static TimeSpan FromMinutes(double minutes) { return FromSeconds(minutes * 60); }
  static TimeSpan FromSeconds(double seconds);

  int64_t Ticks() const { return mTicks; }
  double TotalHours() const { return TotalSeconds() / 3600; }
  double TotalMinutes() const { return TotalSeconds() / 60; }
  double TotalSeconds() const { return static_cast<double>(mTicks) / kTicksPerSecond; }
  double TotalMilliseconds() const { return static_cast<double>(mTicks) / (kTicksPerSecond / 1000); }
  // The parts as a clock shows them: 0 to 23, 0 to 59; negative in a negative span.
  int Days() const { return static_cast<int>(mTicks / kTicksPerSecond / 86400); }
  int Hours() const { return static_cast<int>(mTicks / kTicksPerSecond / 3600 % 24); }
  int Minutes() const { return static_cast<int>(mTicks / kTicksPerSecond / 60 % 60); }
  int Seconds() const { return static_cast<int>(mTicks / kTicksPerSecond % 60); }
  int Milliseconds() const { return static_cast<int>(mTicks / (kTicksPerSecond / 1000) % 1000); }

  TimeSpan operator-() const;
  TimeSpan operator+(TimeSpan other) const;
  TimeSpan operator-(TimeSpan other) const { return *this + -other; }
  TimeSpan operator*(double factor) const { return FromSeconds(TotalSeconds() * factor); }
  TimeSpan& operator+=(TimeSpan other) { return *this = *this + other; }
  auto operator<=>(const TimeSpan&) const = default;

  std::string ToString() const;  // [-][d.]hh:mm:ss[.fffffff]

 private:
  int64_t mTicks = 0;
};

class DateTime {
 public:
  constexpr DateTime() = default;  // the minimum, year 1: what an unset date holds
  constexpr explicit DateTime(int64_t ticks) : mTicks(ticks) {}
  // Throws std::out_of_range when there is no such day or time.
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0);
  static constexpr DateTime Min() { return DateTime(); }
  static constexpr DateTime Max() { return DateTime(kMaxTicks); }
  static DateTime FromUnixSeconds(int64_t seconds);

  bool IsSet() const { return mTicks != 0; }
  int64_t Ticks() const { return mTicks; }  // since the minimum
  int64_t UnixSeconds() const;              // whole seconds, cut towards zero
  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  int DayOfYear() const;
  DateTime Date() const { return DateTime(mTicks - TimeOfDay().Ticks()); }
  TimeSpan TimeOfDay() const { return TimeSpan(mTicks % (86400 * TimeSpan::kTicksPerSecond)); }

  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const;
  TimeSpan operator-(DateTime other) const { return TimeSpan(mTicks - other.mTicks); }
  DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
  DateTime& operator-=(TimeSpan span) { return *this = *this - span; }
  DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
  DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
  DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
  auto operator<=>(const DateTime&) const = default;

  // Patterns are made of yyyy yy MM dd HH mm ss, each with all its digits; everything else stands for itself.
  std::string ToString(std::string_view pattern = kStored) const;
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = kStored);

  static constexpr std::string_view kStored = "MM/dd/yyyy HH:mm:ss";      // in profiles and messages
  static constexpr std::string_view kUniversal = "yyyy-MM-dd HH:mm:ssZ";  // sorts as text

 private:
  static constexpr int64_t kMaxTicks = 3'155'378'975'999'999'999;  // the end of the year 9999

  int64_t mTicks = 0;
};
