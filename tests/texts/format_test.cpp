// Numbers, prices, dates and texts as the player reads them.
#include <gtest/gtest.h>

#include "core/date_time_utils.h"
#include "core/vexa_date_time.h"
#include "texts/currency_conversion.h"
#include "texts/fix_strings.h"
#include "texts/number_format.h"

namespace {

// The language is held by NumberFormat as a whole, so what comes after a SetLanguage depends on it
// and the lines can't change places.
TEST(NumberFormat, FollowsTheLanguage) {
  EXPECT_EQ(NumberFormat::Thousands(1234567), "1,234,567");
  EXPECT_EQ(NumberFormat::TwoDP(3.14159f), "3.14");
  EXPECT_EQ(NumberFormat::Thousands(-1500), "-1,500");
  NumberFormat::SetLanguage(ISO6391::DE);
  EXPECT_EQ(NumberFormat::Thousands(1234567), "1.234.567");
  // A float holds 0.25 exactly, so this is a true tie, and it goes up to 0,3. Rounding half to
  // even would give 0,2.
  EXPECT_EQ(NumberFormat::OneDP(0.25f), "0,3");
  NumberFormat::SetLanguage(ISO6391::FR);
  // NONE leaves the language as it was: the next number is still grouped the French way, with
  // no-break spaces.
  NumberFormat::SetLanguage(ISO6391::NONE);
  EXPECT_EQ(NumberFormat::Thousands(1234567), "1\u00A0234\u00A0567");
}

// A price is read into its value and its style, and another amount is then written in that style.
// A style without decimals cuts the fraction off, so 45000.99 becomes Rp 45.000, and £600 shows no
// grouping, so 12345 gets none.
TEST(CurrencyConversion, WritesAmountsInTheStyleOfAPrice) {
  const struct {
    const char* Price;
    double Value;
    double Amount;
    const char* Text;
  } cases[] = {
      {"$1,234.56", 1234.56, 2469.12, "$2,469.12"},
      {"1 234,56 €", 1234.56, 1000000.5, "1 000 000,50 €"},
      {"Rp 15.000", 15000, 45000.99, "Rp 45.000"},
      {"£600", 600, 12345, "£12345"},
      {"0,99", 0.99, 1.98, "1,98"},
      {"", 0, 5, "5"},
      {"free", 0, 5, "free5"},
  };
  for (const auto& [price, value, amount, text] : cases) {
    const CurrencyStringInfo info = CurrencyConversion::ParseCurrencyString(price);
    EXPECT_DOUBLE_EQ(info.currencyValue, value) << price;
    EXPECT_EQ(CurrencyConversion::FormatCurrencyValue(amount, info), text) << price;
  }
}

// The day comes first, unless the year does. An offset is taken away to reach UTC: 20:00:05 +02:00
// and 13:30:05-04:30 are both 18:00:05.
TEST(DateTimeUtils, ReadsTheFormsOfDatesInRecords) {
  const DateTime evening(2015, 12, 25, 18, 0, 5);
  for (const char* text :
       {"25/12/2015 18:00:05", " 25/12/2015  18:00:05 ", "2015-12-25T18:00:05Z", "2015-12-25 18:00:05.123",
        "25/12/2015 20:00:05 +02:00", "25/12/2015 13:30:05-04:30", "25/12/2015 18:00:05 GMT"})
    EXPECT_EQ(DateTimeUtils::GetDateTimeFromString(text), evening) << text;
  EXPECT_EQ(DateTimeUtils::GetDateTimeFromString("1/2/2015"), DateTime(2015, 2, 1));
  // What can't be read gives 0 and no exception. 12/25/2015 is among these because there is no
  // month 25.
  for (const char* bad : {"", "soon", "12/25/2015", "25/12", "25/12/2015 18", "25/12/2015 18:00 MEZ",
                          "25//2015", "25/12/2015 +2"})
    EXPECT_EQ(DateTimeUtils::GetUnixTimeStampFromString(bad), 0) << bad;

  EXPECT_EQ(DateTimeUtils::GetUnixTimeStampFromString("01/02/2015 00:00:00"), 1422748800);
  EXPECT_EQ(DateTimeUtils::GetStringFromUnixTimeStamp(1422748800), "01/02/15 00:00:00");
  EXPECT_EQ(DateTimeUtils::GetUnixTimeStampFromString("01/02/15 00:00:00"), 1422748800);
  EXPECT_EQ(DateTimeUtils::GetDateTimeFromString("31/12/99"), DateTime(1999, 12, 31));
  // 2090 is past the range of a signed 32-bit timestamp, so the result stops at the greatest value
  // and doesn't wrap round.
  EXPECT_EQ(DateTimeUtils::GetUnixTimeStampFromString("01/02/2090"), INT32_MAX);
  // The division cuts towards zero: -1.5 s becomes -1, not -2.
  EXPECT_EQ(DateTimeUtils::MillisecondsToSeconds(-1500), -1);
  EXPECT_GT(DateTimeUtils::GetBuildUnixTimeStamp(), 1700000000);
}

// The device says 22:00 UTC in a zone one hour ahead. Two hours of LocalTimeDelta make that
// midnight UTC on the 27th, and 01:00 by local time.
TEST(VexaDateTime, IsTheDeviceClockShifted) {
  DeviceClock::Set(DateTime(2026, 12, 26, 22, 0), TimeSpan::FromHours(1));
  VexaDateTime::LocalTimeDelta = TimeSpan::FromHours(2);
  EXPECT_EQ(VexaDateTime::UtcNow(), DateTime(2026, 12, 27));
  EXPECT_EQ(VexaDateTime::Now(), DateTime(2026, 12, 27, 1));
  EXPECT_EQ(VexaDateTime::Today(), DateTime(2026, 12, 27));
  EXPECT_EQ(DateTimeUtils::GetUnixTimeStampNow(), 1798329600);
}

TEST(FixStrings, CleansWhatWasWrongWithTheLoadedText) {
  const std::pair<const char*, const char*> cases[] = {
      {"", ""},
      {"    ", ""},
      {"a    b", "a b"},
      {"a  \n  b", "a\nb"},
      {"  a \n\n", "a"},
      {"a\n ", "a\n"},  // the line end only comes to the end by the repair
      {"“N2O” – go…", "\"N₂O\" - go..."},
      {"Prêt ? Oui !", "Prêt\u00A0? Oui\u00A0!"},
      {"1 : 2 ; 3", "1\u00A0: 2\u00A0; 3"},
  };
  for (const auto& [loaded, fixed] : cases) EXPECT_EQ(FixStrings::Fix(loaded), fixed) << loaded;
}

}  // namespace
