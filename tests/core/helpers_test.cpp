/*
 * Checks the small helpers of the core: heaps, enum names, text and path handling, hashes,
 * colours, rates, logging and timing. The tests share no objects of their own, but the random
 * generator, the log channels and the log's counter are global. The colour test therefore seeds
 * the generator before picking, and the log test removes the channel it activates.
 */
#include <gmock/gmock.h>

#include "core/color_utils.h"
#include "core/hasher.h"
#include "core/path.h"
#include "core/profiler.h"
#include "core/spare/enum_helper.h"
#include "core/spare/heap.h"
#include "core/spare/rate_calculator.h"
#include "core/string_utils.h"
#include "core/vexa_debug.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/base/random.h"

namespace {

using testing::ElementsAre;

// Back and Close are single bits and Both is the two together, which the flag test relies on.
ENUM(Feature, None, Back = 1, Close = 2, Both = 3)

struct Paint {
  Colour BaseColor;
};

struct Card {
  std::string Name = "Ann";
  float Time = 0.1f;
  // Lists the fields that are written out when the record is hashed.
  RECORD(Name, Time)
};

TEST(Heap, GivesTheSmallestAndKeepsItsOrderAmongEquals) {
  Heap<int> heap({5, 3, 8, 1});
  EXPECT_EQ(heap.Peek(), 1);
  // The order of the tree, not a sorted list: 3 and 8 lie below 1, and 5 lies below 3.
  EXPECT_EQ(heap.ToString(), "[Heap: Size=4]\n{ 1, 3, 8, 5 }\n");
  for (const int expected : {1, 3, 5, 8}) EXPECT_EQ(heap.Remove(), expected);
  EXPECT_THROW(heap.Remove(), std::logic_error);

  struct Entry {
    int Key;
    char Name;
    bool operator<(const Entry& other) const { return Key < other.Key; }
  };
  PriorityQueue<Entry> queue;
  // Equal keys don't come out in the order they went in. Taking a moves the last entry, d, to the
  // top; taking d does the same with c, and b remains.
  for (const char name : {'a', 'b', 'c', 'd'}) queue.Push({1, name});
  std::string order;
  while (!queue.IsEmpty()) order += queue.Pop().Name;
  EXPECT_EQ(order, "adcb");
}

TEST(HeapSort, HandsOverTheSmallestFirstAndLeavesItLast) {
  std::vector<int> list{5, 3, 8, 1}, seen;
  HeapSort(list, [&](int item) { seen.push_back(item); });
  EXPECT_THAT(seen, ElementsAre(1, 3, 5, 8));
  // The space freed by each item taken out is at the back, so the smallest ends up last and the
  // list is sorted downwards.
  EXPECT_THAT(list, ElementsAre(8, 5, 3, 1));
}

TEST(TopList, KeepsTheSmallest) {
  // The limit of 3 drops the 5 once a fourth time arrives; without a limit everything is kept.
  TopList<int> best(3), all;
  for (const int time : {5, 1, 4, 2}) {
    best.Insert(time);
    all.Insert(time);
  }
  EXPECT_EQ(best.Items(), (std::vector{1, 2, 4}));
  EXPECT_EQ(all.Items().size(), 4u);
}

TEST(EnumHelper, NamesAndNumbers) {
  EXPECT_EQ(EnumHelper::FromString<Feature>("Close"), Feature::Close);
  EXPECT_EQ(EnumHelper::FromString<Feature>("2"), Feature::Close);
  EXPECT_THROW(EnumHelper::FromString<Feature>("close"), std::invalid_argument);
  // Starts as something other than None, so that the reset on failure can be seen. This form
  // refuses numbers, while the one that takes ignoreCase accepts them.
  Feature feature = Feature::Both;
  EXPECT_FALSE(EnumHelper::TryParse("2", feature));
  EXPECT_EQ(feature, Feature::None);
  const struct {
    const char* Text;
    bool IgnoreCase, IsFound;
    Feature Value;
  } cases[] = {{"close", true, true, Feature::Close},
               {"close", false, false, Feature::None},
               {"Close", false, true, Feature::Close},
               {"2", false, true, Feature::Close},
               {"closed", true, false, Feature::None}};
  for (const auto& [text, ignoreCase, isFound, value] : cases) {
    feature = Feature::Both;
    EXPECT_EQ(EnumHelper::TryParse(text, ignoreCase, feature), isFound) << text;
    EXPECT_EQ(feature, value) << text;
  }
  EXPECT_TRUE(EnumHelper::HasFlag(Feature::Both, Feature::Close));
  // All bits asked for must be set: 1 & 3 is 1, not 3.
  EXPECT_FALSE(EnumHelper::HasFlag(Feature::Back, Feature::Both));
}

TEST(StringUtils, TitlesNumbersAndPaths) {
  EXPECT_EQ(StringUtils::ToCamelCase("  aCE   of éclairs"), "Ace Of Éclairs");
  EXPECT_EQ(StringUtils::Pluralise("car,cars", 1), "1 car");
  EXPECT_EQ(StringUtils::Pluralise("car,cars", 0), "0 cars");
  // Trailing letters, a sign, an empty text and a number too big for an int all give the fallback.
  for (const char* bad : {"12a", "-5", "", "99999999999"}) EXPECT_EQ(StringConvert::ToInt(bad, 7), 7) << bad;
  // Leading zeros don't make it octal.
  EXPECT_EQ(StringConvert::ToInt("0042", 7), 42);
  const StringDict reply{{"level", "12"}};
  EXPECT_EQ(reply.GetInt("level"), 12);
  EXPECT_EQ(reply.GetInt("cash", -1), -1);
  // A separator goes between all parts without looking at what is there, so an empty last part
  // leaves one at the end.
  EXPECT_EQ(Path::Combine("a", "b/", "c", ""), "a/b//c/");
  EXPECT_EQ(Path::GetFileNameWithoutExtension("a/b.c.png"), "b.c");
}

TEST(Hasher, DigestsOfTextsAndRecords) {
  EXPECT_EQ(SHA1::HashString("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  EXPECT_EQ(MD5::HashString("abc", HashFormat::Base64), "kAFQmDzST7DWlj99KOF/cg==");
  // An object's digest is that of its JSON. The float must be written as 0.1 and not with the
  // digits of its binary value, or the digests differ.
  EXPECT_EQ(SHA1::HashObject(Card()), SHA1::HashString(R"({"Name":"Ann","Time":0.1})"));

  // The running test's own binary: a file that is always there on Linux and long enough to be read
  // in several pieces.
  const std::string longFile = "/proc/self/exe", content = *ReadFile(longFile);
  EXPECT_EQ(MD5::HashFile(longFile), MD5::HashString(content));
  MD5 pieces;
  pieces.AddString("a");
  pieces.AddFile(longFile);
  EXPECT_EQ(pieces.Finalise(), MD5::HashString("a" + content));
  // One path doesn't exist and the other is a directory; both must throw instead of giving the
  // digest of nothing.
  for (const char* unreadable : {"/proc/missing", "/proc"})
    EXPECT_THROW(MD5::HashFile(unreadable), std::runtime_error) << unreadable;
}

TEST(ColorUtils, TextsAndGreys) {
  // The pairs stand for blue, green, red and alpha, so FF in front is blue and 80 at the end is an
  // alpha of 128 / 255.
  EXPECT_EQ(ColorUtils::SkarnColourFromString("FF000080"), Colour(0, 0, 1, 128 / 255.0f));
  EXPECT_EQ(ColorUtils::HexStringFromSkarnColour(Colours::Red), "0000FFFF");
  // Channels are held between 0 and 1, so 2 becomes FF and -1 becomes 00. Half is 127.5, cut down
  // to 7F.
  EXPECT_EQ(ColorUtils::HexStringFromSkarnColour({2, -1, 0.5f}), "7F00FFFF");
  LogCapture log;
  for (const char* bad : {"FF0000", "FF00008x", ""})
    EXPECT_EQ(ColorUtils::SkarnColourFromString(bad), Colours::White);
  EXPECT_EQ(log.Lines().size(), 3u);
  // An amount of 2 counts as 1; otherwise green would come out as 0.598. Alpha is left alone.
  const Colour grey = ColorUtils::Desaturate({1, 0, 0, 0.5f}, 2);
  EXPECT_FLOAT_EQ(grey.G, 0.299f);
  EXPECT_EQ(grey.A, 0.5f);
}

TEST(ColorUtils, PicksPaintsNearAndFar) {
  // The second paint differs from red in alpha alone. It is never picked as far away, so alpha
  // adds nothing to the distance.
  const std::vector<Paint> paints{{Colours::Red}, {{1, 0, 0, 0}}, {Colours::Blue}, {Colours::Black}};
  EXPECT_EQ(ColorUtils::PickNearestColorIndex(paints, Colours::Red), 0);
  EXPECT_EQ(ColorUtils::PickNearestColorIndex(std::vector<Paint>(), Colours::Red), -1);
  EXPECT_EQ(ColorUtils::PickRandomFurthestColorIndex(std::vector<Paint>(), Colours::Red), -1);
  GameRandom().Seed(1);
  int picks[4] = {};
  for (int i = 0; i < 1000; ++i) ++picks[ColorUtils::PickRandomFurthestColorIndex(paints, Colours::Red)];
  EXPECT_EQ(picks[0] + picks[1], 0);
  EXPECT_GT(picks[2], picks[3]);  // the square root of 2 away, against 1
}

TEST(RateCalculator, KeepsAWindow) {
  RateCalculator rate(1);
  EXPECT_EQ(rate.Rate(), 0);
  EXPECT_FLOAT_EQ(rate.AddReading(0.5f, 5), 10);
  EXPECT_FLOAT_EQ(rate.AddReading(1.0f, 10), 10);
  // Readings are running totals at a time: (30 - 5) / (1.5 - 0.5) = 25.
  EXPECT_FLOAT_EQ(rate.AddReading(1.5f, 30), 25);  // the first half second is forgotten

  RollingAverage average(2);
  average.AddValue(1);
  average.AddValue(2);
  // A size of 2 takes in the new value and the two before it: (1 + 2 + 3) / 3 is 2, then (2 + 3 +
  // 4) / 3 is 3.
  EXPECT_FLOAT_EQ(average.AddValue(3), 2);
  EXPECT_FLOAT_EQ(average.AddValue(4), 3);
}

TEST(VexaDebug, WritesBlocksForWhatIsLetThrough) {
  LogCapture log;
  VexaDebug::LogError(VexaLogChannel::UI, "switched off {0}", 1);
  VexaDebug::LogInternal(VexaLogChannel::WebClient, "dropped");
  VexaDebug::LogWarningInternal(VexaLogChannel::WebClient, "{0} {1}", 1);  // can't be filled, but counts
  EXPECT_TRUE(log.Lines().empty());

  VexaDebug::LogErrorInternal(VexaLogChannel::UI, "a\nb");
  const std::vector<LogCapture::Line> lines = log.Lines();
  ASSERT_GE(lines.size(), 5u);
  EXPECT_EQ(lines[0].Text, "," + std::string(79, '-'));
  // A message of several lines opens with a bracket on its first line and closes it on its last,
  // with semicolons where it goes on. A single line, as further down, simply closes with the
  // bracket.
  EXPECT_EQ(lines[1].Text, "| [f:1::ERR:UI; a");
  EXPECT_EQ(lines[2].Text, "| ;f:1::ERR:UI] b");
  EXPECT_EQ(lines.back().Text, "`" + std::string(79, '-'));

  VexaDebug::ActivateChannel(VexaLogChannel::WebClient);
  VexaDebug::LogInternal(VexaLogChannel::WebClient, "heard {0}", 5);
  EXPECT_TRUE(log.Contains("f:2::LOG:WebClient] heard 5"));
  VexaDebug::RemoveChannel(VexaLogChannel::WebClient);
  VexaDebug::LogInternal(VexaLogChannel::WebClient, "gone");
  EXPECT_FALSE(log.Contains("gone"));
  EXPECT_EQ(EnumValues<VexaLogChannel>().size(), 134u);
}

TEST(Profiler, RunsTheWorkInsideIt) {
  int runs = 0;
  Profiler::Time([&] { ++runs; });
  // The result of the work is passed through: 2 + 3 plus the one run so far.
  EXPECT_EQ(Profiler::Time([&](int a, int b) { return a + b + runs; }, 2, 3), 6);
  EXPECT_EQ(Profiler::Format("a {0}", 5), ">>> a 5");
  // Without arguments the text isn't treated as a pattern, so braces survive.
  EXPECT_EQ(Profiler::Format("a {0}"), ">>> a {0}");
}

}  // namespace
