/*
 * Pins down how JSON text becomes values and back. JsonDict and JsonList hold values of a
 * remembered kind; getters answer a scalar of the wrong kind with a default, while containers of
 * the wrong kind and malformed texts throw JsonError with a line. Small records go through
 * functions such as FillPart, which read from a dict. The tests move from reading over writing to
 * round trips with random texts, then to malformed and commented input.
 */
#include "engine/base/json.h"

#include <gmock/gmock.h>

#include <cmath>

#include "engine/base/random.h"
#include "engine/base/text.h"

using testing::HasSubstr;

namespace {

ENUM(Tier, TIER_1, TIER_2, TIER_3)

JsonDict Parse(const char* text) {
  JsonDict dict;
  EXPECT_TRUE(dict.Read(text));
  return dict;
}

struct Part {
  // Neither 0 nor a value in the texts, so an untouched Part can be told from one filled without
  // its key.
  int Level = -1;
  bool operator==(const Part&) const = default;
};
void FillPart(const JsonDict& dict, Part& part) {
  part.Level = dict.GetInt("l");
}

TEST(Json, KeepsTheKindThatWasWritten) {
  // Kinds follow spelling and size: a point or exponent makes a float, 1e40 is too large for one
  // and becomes a double, 4294967296 is 2 to the power of 32 and needs a long. What no long holds
  // stays an int of value 0.
  const JsonDict dict = Parse(
      R"({"int":3,"negative":-7,"float":3.0,"power":1e2,"long":4294967296,"huge":99999999999999999999,
          "double":1e40,"tiny":1e-60,"text":"a\u00fc\n","null":null,"bool":true,"list":[1],"dict":{}})");
  const std::pair<const char*, JsonKind> kinds[] = {
      {"int", JsonKind::Int},       {"negative", JsonKind::Int}, {"float", JsonKind::Float},
      {"power", JsonKind::Float},   {"long", JsonKind::Long},    {"huge", JsonKind::Int},
      {"double", JsonKind::Double}, {"tiny", JsonKind::Float},   {"text", JsonKind::Text},
      {"null", JsonKind::Null},     {"bool", JsonKind::Bool},    {"list", JsonKind::Array},
      {"dict", JsonKind::Object}};
  for (const auto& [key, kind] : kinds) EXPECT_EQ(dict.Find(key)->Kind(), kind) << key;
  EXPECT_EQ(dict.GetInt("huge"), 0);
  EXPECT_EQ(dict.GetString("text"), "aü\n");
}

TEST(Json, ScalarGettersTakeOnlyTheirKind) {
  const JsonDict dict =
      Parse(R"({"int":3,"float":3.5,"long":4294967296,"text":"3","null":null,"bool":true})");
  EXPECT_EQ(dict.GetInt("int"), 3);
  EXPECT_EQ(dict.GetInt("float"), 0);
  EXPECT_EQ(dict.GetInt("long"), 0);
  EXPECT_EQ(dict.GetInt("bool"), 0);
  EXPECT_EQ(dict.GetFloat("int"), 3.0f);
  EXPECT_EQ(dict.GetFloat("long"), 4294967296.0f);
  EXPECT_EQ(dict.GetFloat("text"), 0.0f);
  EXPECT_FALSE(dict.GetBool("int"));
  EXPECT_EQ(dict.GetString("int"), "");

  std::string text = "old";
  // null counts as a text that is there and empty.
  EXPECT_TRUE(dict.TryGetValue("null", text));
  EXPECT_EQ(text, "");
  int number = 5;
  // A missing key replaces the old 5 with the given 9 instead of leaving it.
  EXPECT_FALSE(dict.TryGetValue("missing", number, 9));
  EXPECT_EQ(number, 9);
  EXPECT_TRUE(dict.Exists("null"));
  EXPECT_FALSE(dict.Exists("missing"));
}

TEST(Json, DatesAndColours) {
  JsonDict dict = Parse(R"({"u":"2015-06-30 17:05:00Z","bad":"30.06.2015 17:05:00","short":"06",
                            "ints":[1,0.5,0.25,1],"three":[1.0,1.0,1.0]})");
  const DateTime date(2015, 6, 30, 17, 5);
  dict.Set("date", date);
  EXPECT_EQ(dict.GetString("date"), "06/30/2015 17:05:00");
  EXPECT_EQ(dict.GetDateTime("date"), date);
  EXPECT_EQ(dict.GetDateTime("u"), date);
  for (const char* key : {"bad", "short", "missing", "ints"})
    EXPECT_FALSE(dict.GetDateTime(key).IsSet()) << key;

  Colour colour;
  EXPECT_TRUE(dict.TryGetValue("ints", colour));  // whole numbers are no floats here
  EXPECT_EQ(colour, Colour(0, 0.5f, 0.25f, 0));
  // A colour needs four parts here; a failure clears it rather than keeping the last one.
  EXPECT_FALSE(dict.TryGetValue("three", colour));
  EXPECT_EQ(colour, Colour(0, 0, 0, 0));
  dict.Set("colour", Colour(1, 0.5f, 0.25f, 1));
  EXPECT_EQ(dict.Find("colour")->ToString(), "[1.000,0.500,0.250,1.000]");
  EXPECT_EQ(Parse(dict.ToString().c_str()).GetColor("colour"), Colour(1, 0.5f, 0.25f, 1));
}

TEST(Json, ContainersOfTheWrongKindAreErrors) {
  const JsonDict dict = Parse("{\"text\":\"x\",\n\"mixed\":[1,\n\"a\"],\"null\":null,\"ints\":[1,2]}");
  std::vector<int> numbers{7};
  // Cleared even though the key is missing; the 7 does not survive.
  EXPECT_FALSE(dict.TryGetValue("missing", numbers));
  EXPECT_TRUE(numbers.empty());
  EXPECT_TRUE(dict.TryGetValue("ints", numbers));
  EXPECT_EQ(numbers, (std::vector{1, 2}));
  EXPECT_EQ(dict.GetJsonDict("null"), nullptr);
  EXPECT_EQ(dict.GetJsonDict("missing"), nullptr);
  EXPECT_THROW(dict.GetJsonDict("text"), JsonError);
  EXPECT_THROW(dict.GetJsonList("text"), JsonError);
  EXPECT_THROW(dict.TryGetValue("null", numbers), JsonError);
  try {
    dict.TryGetValue("mixed", numbers);
    FAIL();
  } catch (const JsonError& error) {
    EXPECT_EQ(error.Line(), 3);
    EXPECT_STREQ(error.what(), "\"mixed\" holds a text, not a whole number");
  }
  const JsonListPtr list = dict.GetJsonList("mixed");
  // By index a wrong kind gives null where by key it throws; a place beyond the end is an error.
  EXPECT_EQ(list->GetJsonDict(1), nullptr);
  EXPECT_EQ(list->GetInt(0), 1);
  EXPECT_THROW(list->GetInt(2), std::out_of_range);
}

TEST(Json, RecordsThroughFunctions) {
  const JsonDict dict = Parse(R"({"list":[{"l":1},5,{"l":2}],"one":{"l":3},"null":null})");
  std::vector<Part> parts;
  EXPECT_TRUE(dict.TryGetObjectList("list", parts, FillPart));
  EXPECT_EQ(parts, (std::vector<Part>{{1}, {2}}));
  EXPECT_TRUE(dict.TryGetObjectArray("list", parts, FillPart));
  // The list form drops the 5, the array form keeps its place. FillPart then found no "l" for it,
  // hence 0 and not -1.
  EXPECT_EQ(parts, (std::vector<Part>{{1}, {0}, {2}}));
  EXPECT_FALSE(dict.TryGetObjectList("missing", parts, FillPart));
  Part part;
  EXPECT_TRUE(dict.TryGetObject("one", part, FillPart));
  EXPECT_EQ(part.Level, 3);
  EXPECT_FALSE(dict.TryGetObject("null", part, FillPart));
  EXPECT_EQ(dict.GetObject<Part>("one", FillPart).Level, 3);
  EXPECT_EQ(dict.GetObjectList<Part>("list", FillPart).size(), 2u);
  EXPECT_EQ(dict.GetObjectArray<Part>("list", FillPart).size(), 3u);
  EXPECT_THROW(dict.GetObject<Part>("list", FillPart), JsonError);

  JsonDict written;
  const auto write = [](const Part& from, JsonDict& to) { to.Set("l", from.Level); };
  // part is back at -1 here: the failed read of null above has reset it.
  written.SetObject("one", part, write);
  written.SetObjectList("list", std::vector<Part>{{1}, {2}}, write);
  written.SetEnum("tier", Tier::TIER_3);
  EXPECT_EQ(written.ToString(), R"({"one":{"l":-1},"list":[{"l":1},{"l":2}],"tier":"TIER_3"})");
  EXPECT_EQ(written.GetEnum<Tier>("tier"), Tier::TIER_3);
  Tier tier = Tier::TIER_2;
  // Names must match in case, and a failure gives the first value, TIER_1.
  EXPECT_FALSE(Parse(R"({"t":"tier_3"})").TryGetEnum("t", tier));
  EXPECT_EQ(tier, Tier::TIER_1);
}

TEST(Json, WritesWhatSignaturesAreMadeOver) {
  // A float has three decimals, and -0.0004 comes out without a minus; a double such as 0.1 stays
  // short. Texts escape controls and what is beyond ASCII, the emoji as two halves, while / and ~
  // stay.
  const std::pair<JsonValue, const char*> cases[] = {
      {1.5f, "1.500"},
      {0.0004f, "0.000"},
      {-0.0004f, "0.000"},
      {1234.5678f, "1234.568"},
      {16777216.0f, "16777216.000"},
      {std::nanf(""), "0.000"},
      {0.1, "0.1"},
      {int64_t{4294967296}, "4294967296"},
      {"ü\n\v\"\\/~\x7f", "\"\\u00FC\\n\\u000B\\\"\\\\/~\\u007F\""},
      {"😀", "\"\\uD83D\\uDE00\""},
      {JsonValue(), "null"},
      {JsonDict(), "{}"},
      {JsonList(), "[]"},
  };
  for (const auto& [value, text] : cases) EXPECT_EQ(value.ToString(), text);

  JsonDict dict;
  dict.Set("aü", 1);
  dict.Set("b", false);
  // An existing key keeps its place and takes the new value. Unlike in texts, ü in a key is not
  // escaped.
  dict.Set("aü", 2);
  EXPECT_EQ(dict.ToString(), "{\"aü\":2,\"b\":false}");
}

std::string AnyText(Random& random) {
  using namespace std::string_view_literals;
  // sv keeps the length; without it the view would end at the zero character in the middle.
  constexpr std::u32string_view kAwkward = U"\"\\/\0\n\x1F\x7Fü\u2028\uFFFF😀a"sv;
  std::u32string text;
  for (int left = random.Range(0, 6); left > 0; --left) text += random.Pick(kAwkward);
  return FromCharacters(text);
}

TEST(Json, ReadsBackWhateverItHasWritten) {
  Random random(1);
  for (int i = 0; i < 300; ++i) {
    JsonDict inner, outer;
    for (int left = random.Range(0, 6); left > 0; --left) inner.Set(AnyText(random), AnyText(random));
    outer.Set(AnyText(random), inner);
    const std::string text = outer.ToString();
    const std::optional<JsonDict> read = JsonDict::TryRead(text);
    ASSERT_TRUE(read) << text;
    const JsonDictPtr dict = read->GetJsonDict(outer.Keys()[0].Key);
    ASSERT_TRUE(dict && dict->Count() == inner.Count()) << text;
    for (const auto& [key, value] : inner.Keys())
      EXPECT_EQ(dict->GetString(key), *value.As<std::string>()) << text;
  }
  JsonDict broken;
  // Not valid UTF-8; what is written for it must be readable all the same.
  broken.Set("\xFF", 1);
  EXPECT_TRUE(JsonDict::TryRead(broken.ToString()));
}

TEST(Json, FindsKeysInLargeObjectsAndKeepsTheirOrder) {
  JsonDict dict;
  // 7 and 5000 share no factor, so each key comes once, out of order: key7 is second, and 2857 * 7
  // = 19999 puts key4999 at 2857.
  for (int i = 0; i < 5000; ++i) dict.Set("key" + std::to_string(i * 7 % 5000), i);
  dict.Set("key7", -1);
  ASSERT_EQ(dict.Count(), 5000u);
  EXPECT_EQ(dict.Keys()[1].Key, "key7");
  EXPECT_EQ(dict.GetInt("key7"), -1);
  EXPECT_EQ(dict.GetInt("key4999"), 2857);
  EXPECT_FALSE(dict.Exists("key5000"));
}

TEST(Json, WrongShapesAndMalformedTexts) {
  JsonDict dict;
  EXPECT_FALSE(dict.Read(""));
  EXPECT_FALSE(dict.Read("[1]"));
  EXPECT_FALSE(JsonList().Read("{}"));
  // Of two equal keys the last one counts.
  EXPECT_TRUE(dict.Read("{\"k\":1,\"k\":2}"));
  EXPECT_EQ(dict.ToString(), "{\"k\":2}");
  const struct {
    const char* Text;
    int Line;
    const char* Says;
  } malformed[] = {{"{\"a\":1,\n\"b\" 2}", 2, "a colon is missing"},
                   {"{\n \"a\": 1\n\n \"b\": 2 }", 2, "a comma is missing"},
                   {"[ 1,\n {}\n 2 ]", 2, "a comma is missing"},
                   {"{ \"a\": 0,34,\n \"b\": 2 }", 1, "with a point"},
                   {"{ \"a\": 1,\n }", 1, "nothing follows the last comma"},
                   {"{ \"a\": [ 1,\n 2\n}", 3, "a bracket of the other sort"},
                   {"{\n\n\"a\": [ 1 ],", 1, "this { is never closed"},
                   {"{ \"a\": \"two,\n \"b\": 2 }", 1, "a quotation mark is missing"},
                   {"{ a: 1 }", 1, "a name in quotation marks"},
                   {"{\"a\":\"\xff\"}", 1, "invalid string"},
                   {"\xff\xfe{\0}\0", 1, "save it as UTF-8"},
                   {"nonsense", 1, "neither a number nor a text"}};
  for (const auto& [text, line, says] : malformed) {
    try {
      // A wrong shape gives false above; a malformed text throws.
      dict.Read(text);
      ADD_FAILURE() << text;
    } catch (const JsonError& error) {
      EXPECT_EQ(error.Line(), line) << error.what();
      EXPECT_THAT(error.what(), HasSubstr(says)) << text;
    }
  }
  // So deep a nesting has to be refused before it uses up the stack.
  EXPECT_THROW(ReadJson(std::string(100000, '[')), JsonError);  // and no crash
  EXPECT_EQ(dict.GetInt("k"), 2);                               // what was there stays
}

TEST(Json, AuthoredFilesMayHaveCommentsAndTellTheirLines) {
  const char* text = "// a file\n{ \"a\": 1,\n  /* two\n lines */ \"b\": [ 2.5,\n 3\n ], \"c\": {} }\n";
  EXPECT_THROW(ReadJson(text), JsonError);
  const JsonValue value = ReadJson(text, true);
  const JsonDict& dict = **value.As<JsonDictPtr>();
  EXPECT_EQ(value.Line(), 2);
  EXPECT_EQ(dict.Find("a")->Line(), 2);
  EXPECT_EQ(dict.Find("b")->Line(), 4);
  EXPECT_EQ(dict.GetJsonList("b")->Values()[1].Line(), 5);
  EXPECT_EQ(dict.Find("c")->Line(), 6);
  // A second value after the first is an error, with comments allowed or not.
  EXPECT_THROW(ReadJson("{} {}", true), JsonError);
}

}  // namespace
