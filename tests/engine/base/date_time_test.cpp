/*
 * Checks dates, time spans and the device's clock against values worked out by hand. DeviceClock
 * is shared by the whole program: after Set it moves just by Advance, and Release gives it back to
 * the computer's time, so a test that sets it has to release it.
 */
#include "engine/base/date_time.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"

namespace {

TEST(DateTime, PartsAndTexts) {
  const DateTime date(2024, 2, 29, 17, 5, 9);
  EXPECT_EQ(date.ToString(), "02/29/2024 17:05:09");
  EXPECT_EQ(date.ToString("dd/MM/yy HH:mm"), "29/02/24 17:05");
  EXPECT_EQ(date.ToString("yyyyMMdd"), "20240229");
  // 31 days of January and 29 of February.
  EXPECT_EQ(date.DayOfYear(), 60);
  EXPECT_EQ(date.Date(), DateTime(2024, 2, 29));
  EXPECT_EQ(date.UnixSeconds(), 1709226309);
  EXPECT_EQ(DateTime::FromUnixSeconds(1709226309), date);
  EXPECT_EQ(DateTime::Parse("2024-02-29 17:05:09Z", DateTime::kUniversal), date);
  for (const char* bad : {"", "02/30/2024 00:00:00", "2/29/2024 17:05:09", "02/29/2024 17:05:09 ",
                          "02/29/2024 24:00:00", "02/29/-024 17:05:09"})
    EXPECT_FALSE(DateTime::Parse(bad)) << bad;
  EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
}

TEST(DateTime, SumsStopAtTheEndsOfTime) {
  const DateTime unset;
  EXPECT_FALSE(unset.IsSet());
  // An unset date is the earliest there is, so the sum stays there.
  EXPECT_EQ(unset.AddHours(-5), unset);
  EXPECT_EQ(DateTime::Max().AddDays(1), DateTime::Max());
  EXPECT_EQ(DateTime(2024, 1, 1) + TimeSpan::FromDays(1e300), DateTime::Max());
  EXPECT_EQ(DateTime::Max().ToString(), "12/31/9999 23:59:59");
  EXPECT_EQ(DateTime(2024, 3, 1) - DateTime(2024, 2, 1), TimeSpan::FromDays(29));
}

TEST(TimeSpan, PartsAndTexts) {
  const std::pair<double, const char*> cases[] = {
      {0, "00:00:00"}, {3661.5, "01:01:01.5000000"}, {-90, "-00:01:30"}, {2 * 86400 + 1, "2.00:00:01"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeSpan::FromSeconds(seconds).ToString(), text);
  // Each part bears the sign: -90 minutes are -1 hour and -30 minutes, not -2 and 30.
  const TimeSpan span = TimeSpan::FromMinutes(-90);
  EXPECT_EQ(span.Hours(), -1);
  EXPECT_EQ(span.Minutes(), -30);
  EXPECT_EQ(span.TotalHours(), -1.5);
}

TEST(DeviceClock, StandsWhereItWasSet) {
  DeviceClock::Set(DateTime(2026, 12, 26, 23, 30), TimeSpan::FromHours(1));
  DeviceClock::Advance(TimeSpan::FromMinutes(15));
  EXPECT_EQ(DeviceClock::UtcNow(), DateTime(2026, 12, 26, 23, 45));
  EXPECT_EQ(DeviceClock::Now(), DateTime(2026, 12, 27, 0, 45));
  DeviceClock::Release();
  EXPECT_GT(DeviceClock::UtcNow(), DateTime(2026, 1, 1));
}

TEST(DeviceClock, FollowsTheComputerIntoAnotherTimeZone) {
  // In TZ the number is what has to be added to get UTC, so EST5 lies behind, 12 - 5 = 7, and
  // JST-9 ahead, 12 + 9 = 21.
  for (const auto& [zone, hour] : {std::pair("UTC0", 12), {"EST5", 7}, {"JST-9", 21}}) {
    setenv("TZ", zone, 1);
    EXPECT_EQ(DeviceClock::ToLocal(DateTime(2026, 6, 1, 12)), DateTime(2026, 6, 1, hour)) << zone;
  }
}

}  // namespace
