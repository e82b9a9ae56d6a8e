/*
 * Checks the text helpers: filling patterns with values, writing numbers by pattern, changing and
 * counting characters in UTF-8, and cutting, joining and parsing. The expected texts settle the
 * edge cases, such as rounding, widths and broken input.
 */
#include "engine/base/text.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(Text, FillsPatterns) {
  EXPECT_EQ(Format("{1} beats {0} by {2:0.00} s", "Ann", std::string("Bo"), 0.125f),
            "Bo beats Ann by 0.13 s");
  // Doubled braces stand for one. The width counts characters, not bytes: "ü" has two bytes but
  // still gets three spaces to fill four places, on the left, or on the right if the width is
  // negative.
  EXPECT_EQ(Format("{{{0}}} [{1,4}] [{1,-4}]", 7, "ü"), "{7} [   ü] [ü   ]");
  EXPECT_EQ(Format("no value"), "no value");
  for (const char* broken : {"{", "}", "{0", "{x}", "{1}", "{-1}", "{0:Q}"})
    EXPECT_THROW(Format(broken, 5), FormatError) << broken;
}

TEST(Text, NumberPatterns) {
  // Halves round away from zero, so 1234.5 gives 1,235. The double 0.995 lies slightly below its
  // decimal value and still gives 1.00. A value that rounds to zero loses its minus, and "%" is
  // only a sign here, with no multiplying by 100.
  const struct {
    FormatValue Value;
    const char* Pattern;
    const char* Text;
  } cases[] = {
      {5, "D3", "005"},
      {-5, "D2", "-05"},
      {255, "X4", "00FF"},
      {-1, "X8", "FFFFFFFF"},
      {1234567, "#,0", "1,234,567"},
      {1234567, "#,###0", "1,234,567"},
      {-1500, "#,0", "-1,500"},
      {0, "#,0", "0"},
      {1234.5f, "n0", "1,235"},
      {1234.5f, "N1", "1,234.5"},
      {2.5f, "F3", "2.500"},
      {3.14159f, "0.00", "3.14"},
      {0.995, "0.00", "1.00"},
      {99.99f, "##0.", "100"},
      {0.5f, "#.##", ".5"},
      {7, "00", "07"},
      {-0.001f, "0.00", "0.00"},
      {0.1f, "", "0.1"},
      {1e10f, "0", "10000000000"},
      {12.5f, "+0.0%", "+12.5%"},
      {3.0f, "", "3"},
      {true, "", "True"},
      {1.0 / 3, "0.0###", "0.3333"},
      {INT64_MIN, "", "-9223372036854775808"},
      {1, "car,cars", "1 car"},
      {0, "car,cars", "0 cars"},
  };
  for (const auto& [value, pattern, text] : cases) EXPECT_EQ(value.ToString(pattern), text) << pattern;
  EXPECT_THROW(FormatValue(1.5f).ToString("car,cars"), FormatError);
  // The first sign separates the thousands, the second the decimals.
  EXPECT_EQ(FormatValue(1234567.891).ToString("#,0.00", {".", ","}), "1.234.567,89");
}

TEST(Text, CharactersBeyondAscii) {
  // Upper case may be longer: "ß" becomes two letters.
  EXPECT_EQ(ToUpper("größe élan жук"), "GRÖSSE ÉLAN ЖУК");
  EXPECT_EQ(ToLower("ÀÉÎ"), "àéî");
  EXPECT_TRUE(EqualsIgnoringCase("Straße", "STRAßE"));
  // These take one, two, three and four bytes, ten in all.
  EXPECT_EQ(CountCharacters("aü€😀"), 4u);
  EXPECT_EQ(FirstCharacters("aü€😀", 3), "aü€");
  EXPECT_EQ(FromCharacters(ToCharacters("aü€😀")), "aü€😀");
  // Broken bytes, overlong forms, surrogates and cut texts each read as the replacement sign.
  for (const char* broken : {"\xff", "\xc0\x80", "\xed\xa0\x80", "\xe2\x82", "\xf4\x90\x80\x80"})
    EXPECT_EQ(ToCharacters(broken)[0], U'\xFFFD');
}

TEST(Text, PiecesAndParsing) {
  EXPECT_THAT(Split("a,,b", ","), ElementsAre("a", "", "b"));
  EXPECT_THAT(Split(" a  b ", " ", true), ElementsAre("a", "b"));
  EXPECT_THAT(Split("", ","), ElementsAre(""));
  const std::string pieces[] = {"a", "", "a"};
  EXPECT_EQ(Join(pieces, "/"), "a//a");
  // Matches are taken from the left and do not overlap, which leaves the last "a".
  EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
  EXPECT_EQ(ParseInt(" +12 "), 12);
  EXPECT_EQ(ParseInt("-12"), -12);
  // The long number is beyond a 32-bit int, and only one sign is allowed.
  for (const char* bad : {"", "1x", "99999999999", "+-1", "1.0"}) EXPECT_FALSE(ParseInt(bad)) << bad;
  EXPECT_EQ(ParseFloat("1.5e2"), 150.0f);
}

}  // namespace
