/*
 * Checks how a car is read from its JSON file, completed and judged, and how sets of upgrades are
 * stored and chosen. Read takes a text through ReadCarFile, CompleteCar and CheckCar and gathers
 * the mistakes, each with its line. Most car tests change one piece of kCar and look at what is
 * said about it. The last three tests need no file and build their cars or upgrades by hand.
 */
#include "content/cars/records/car_file.h"

#include <gmock/gmock.h>

#include "cars/car_rules.h"
#include "cars/car_upgrade_setup.h"
#include "cars/test_strip.h"
#include "engine/base/text.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A car without mistakes. The tests replace pieces of this text by their exact wording and expect
// mistakes at its lines, counted from the opening brace as 1, so a new line here moves the numbers
// in their tables.
constexpr const char* kCar = R"({
  "Name": { "Long": "Maker Model", "Medium": "Model", "Short": "M" },
  "ManufacturerID": "id_maker", "BaseCarTier": "TIER_2",
  "Price": { "Cash": 20000 },
  "DriveType": "RWD",
  "BaseEngineData": { "BaseTorqueCurve": [[1000, 140], [3000, 250], [5000, 290], [7000, 220]] },
  "BaseChassisData": { "Mass": 1300 },
  "BaseGearBoxData": { "GearRatios": [2.88, 2.33, 1.69, 1.27, 1, 0.97, 0.9] },
  "BaseTyreData": { "TireGripMax": 4900 },
  "Liveries": [{ "Name": "One", "Price": { "Cash": 500 } }, { "Name": "Two", "Price": { "Gold": 5 } }]
})";

class CarFileTest : public testing::Test {
 protected:
  CarFileTest() {
    // A higher index means a shorter time: 15 at index 200, 13 at 300. Tier 2 runs from 201 to
    // 400, and kCar must come out within it.
    CarPerformanceIndexData& ppData = Rules.CarPPData;
    ppData.PP100Time = 17, ppData.PP200Time = 15, ppData.PP300Time = 13, ppData.PP400Time = 12;
    ppData.PP500Time = 11, ppData.PP600Time = 10;
    ppData.Tier1HigherLimit = 200, ppData.Tier2LowerLimit = 201, ppData.Tier2HigherLimit = 400;
    ppData.Tier5HigherLimit = 700;
  }
  CarFile Read(const std::string& text, const std::string& key = "Car") {
    Mistakes.clear();
    const JsonValue json = ReadJson(text, true);
    const CarMistakes mistakes = [this](int line, const std::string& mistake) {
      Mistakes.push_back(std::to_string(line) + ": " + mistake);
    };
    // Whatever car a file starts from, it gets kCar.
    CarFile car = ReadCarFile(key, json, [](const std::string&) { return ReadJson(kCar); }, mistakes);
    // CompleteCar fills the gaps in car itself. The copy lets CheckCar tell what the file said
    // from what was worked out.
    const CarFile written = car;
    CompleteCar(car, Rules.CarPPData);
    CheckCar(written, car, json, Rules, mistakes);
    return car;
  }

  CarRules Rules;
  std::vector<std::string> Mistakes;
};

TEST_F(CarFileTest, WorksOutWhatTheFileLeavesOut) {
  const CarFile car = Read(kCar);
  EXPECT_THAT(Mistakes, IsEmpty());
  EXPECT_EQ(car.Key, "Car");
  EXPECT_EQ(car.BaseRedlineRPM, 6600);
  // Seven kinds of upgrade with five stages each.
  EXPECT_EQ(car.AvailableUpgradeData.size(), 35u);
  EXPECT_EQ(car.BaseGearBoxData.DebugChangeGearAtMPH.size(), 7u);
  EXPECT_GT(car.BasePerformanceIndex, 200);
  EXPECT_GT(car.OptimalLaunchRPM, 1500);
  EXPECT_GT(car.Price.Gold, 0);
  EXPECT_GT(car.LovedPrice.Cash, car.Price.Cash);

  int closest;
  // The predefined sets go in steps, so the index reached is only near the one asked for.
  const int target = car.BasePerformanceIndex + 50;
  const CarUpgradeSetup setup = PredefinedUpgradeSetsData::InitialiseFromPPIndex(car, target, closest);
  EXPECT_EQ(setup.CarDBKey, "Car");
  EXPECT_NEAR(closest, target, 12);
}

TEST_F(CarFileTest, LaunchesCostTheMoreTheFartherOffTheyAre) {
  const CarFile car = Read(kCar);
  TestStrip strip(car);
  strip.SetUp();
  // The time lost by launching this many revs away from the best launch. A negative cost would
  // mean that the worse launch was faster.
  const auto cost = [&](float revsOff) {
    return strip.DriveFrom(static_cast<float>(car.OptimalLaunchRPM) + revsOff) - strip.Drive();
  };
  // Both sides must behave alike: next to nothing at 80 revs, about half of LaunchTemper at 300,
  // all of it at 400 and more beyond.
  for (const float side : {-1.0f, 1.0f}) {
    EXPECT_LT(cost(side * 80), 0.01f);
    EXPECT_GT(cost(side * 300), 0.25f * car.LaunchTemper);
    EXPECT_LT(cost(side * 300), 0.75f * car.LaunchTemper);
    EXPECT_NEAR(cost(side * 400), car.LaunchTemper, 0.05f);
    EXPECT_GT(cost(side * 1500), car.LaunchTemper);
  }
}

TEST_F(CarFileTest, StartsFromAnotherCar) {
  // Only the mass is replaced. The grip of 4900 comes from the other car, and the key stays the
  // file's own.
  const CarFile car =
      Read(R"({ "From": "Other", "BaseChassisData": { "Mass": 1310 }, "Body": { "Wings": 2 } })", "Boss");
  EXPECT_THAT(Mistakes, IsEmpty());
  EXPECT_EQ(car.Key, "Boss");
  EXPECT_EQ(car.BaseChassisData.Mass, 1310);
  EXPECT_EQ(car.BaseTyreData.TireGripMax, 4900);
  // Read gives this file the key Car, so it would start from itself.
  Read("{\n \"From\": \"Car\" }");
  EXPECT_THAT(Mistakes, testing::Contains(HasSubstr("2: this must be the key of a car")));
}

// Each case breaks one thing in kCar and looks for part of a mistake: its line, the path of the
// value and the reason. Places in a list count from 0, so Liveries.1 is the second livery.
TEST_F(CarFileTest, NamesEachMistakeWithItsLine) {
  const struct {
    std::string From, To, Mistake;
  } cases[] = {
      {"\"Mass\": 1300", "\"Weight\": 1300", "7: BaseChassisData.Weight"},
      {"\"Cash\": 20000", "\"Cash\": 0", "4: Price: without cash or gold"},
      {"TIER_2", "TIER_1", "3: BaseCarTier: its performance index"},
      {"0.97, 0.9]", "0.97, 0.9], \"DebugChangeGearAtMPH\": [30, 40, 50]",
       "8: BaseGearBoxData.DebugChangeGearAtMPH: there must be"},
      {"0.97, 0.9]", "0.97, 0.9], \"DebugChangeGearAtMPH\": [60, 70, 90, 110, 120]",
       "gear 1 is at its red line at"},
      {"\"DriveType\": \"RWD\"", "\"BaseRedlineRPM\": 6900",
       "5: BaseRedlineRPM: with all upgrades it is 7300"},
      {"\"TireGripMax\": 4900", "\"RPMVsExtraWheelSpinCurve\": [[0, 0], [1, 0.1]]",
       "its keys must run from idle"},
      {"[[1000, 140], [3000, 250], [5000, 290], [7000, 220]]", "[]", "6: BaseEngineData.BaseTorqueCurve"},
      {", { \"Name\": \"Two\", \"Price\": { \"Gold\": 5 } }", "", "10: Liveries: a car needs two"},
      {"\"Gold\": 5", "\"Gold\": 0", "10: Liveries.1: Two would be sold free"},
  };
  for (const auto& wrong : cases) {
    Read(Replace(kCar, wrong.From, wrong.To));
    // One change can bring on other mistakes as well, so it is enough that the expected one is
    // among them.
    EXPECT_THAT(Mistakes, testing::Contains(HasSubstr(wrong.Mistake))) << testing::PrintToString(Mistakes);
  }
}

// Here the advice itself is tested: the value it names is put into the car, which must then be
// without mistakes. An empty Mended means that no advice is checked.
TEST_F(CarFileTest, SaysHowToMendWhatIsNoPleasureToDrive) {
  const struct {
    std::string From, To, Mistake, Mended;  // the latter in place of what was put there
  } cases[] = {
      {"4900", "6000",
       "9: BaseTyreData.TireGripMax: with parts of stage 5, a launch that is 400 revs off costs 0.8", "4800"},
      {"[[1000, 140], [3000, 250], [5000, 290], [7000, 220]]",
       "[[1000, 91], [3000, 162], [5000, 188], [7000, 143]]",
       "9: BaseTyreData.TireGripMax: as it is sold, a launch that is 400 revs off saves 0.1", ""},
      {"2.33,", "1.75,", "8: BaseGearBoxData.GearRatios: as it is sold, gear 3 lasts for 0.", ""},
      {"\"DriveType\"", "\"Upgrades\": { \"NitrousPower\": 2 }, \"DriveType\"",
       "5: Upgrades.NitrousPower: as it is sold, nitrous right after a launch that is 1000 revs off costs",
       "\"Upgrades\": { \"NitrousPower\": 1.8 }, \"DriveType\""},
      {"0.97, 0.9]", "0.9]",
       "8: BaseGearBoxData.GearRatios: with parts of stage 4, the time from the last change to the end of "
       "the half "
       "mile is 2.",
       "0.9], \"FinalGearRatio\": 3.41"},
  };
  for (const auto& wrong : cases) {
    SCOPED_TRACE(wrong.To);
    Read(Replace(kCar, wrong.From, wrong.To));
    // Exactly one mistake, because the advice is read from the first.
    ASSERT_THAT(Mistakes, ElementsAre(HasSubstr(wrong.Mistake)));
    if (wrong.Mended.empty()) continue;
    const size_t advice = Mistakes[0].find("all is well with a");
    ASSERT_NE(advice, std::string::npos);
    // The advice ends with its value, so the last word is taken: 4800 for a grip that was set to
    // 6000.
    const std::string value = Mistakes[0].substr(Mistakes[0].rfind(' ') + 1);
    EXPECT_THAT(wrong.Mended, HasSubstr(value));
    // This starts from kCar again, not from the broken text, so Mended takes the place of the
    // original piece.
    Read(Replace(kCar, wrong.From, wrong.Mended));
    EXPECT_THAT(Mistakes, IsEmpty());
  }
}

// The pairs stand in another order than eUpgradeType: the text begins with 04, which is the fourth
// level in the list. There are eight pairs for seven kinds, so one of the two 00 pairs belongs to
// none.
TEST(PredefinedUpgradeSets, KeepALevelInEachPairOfDigits) {
  CarInfo car;
  car.Key = "Car";
  CarUpgradeSetup setup;
  PredefinedUpgradeSetsData{300, "0403020100030005"}.FillUpgradeSetup(car, setup);
  std::vector<int> levels;  // by eUpgradeType
  for (const CarUpgradeStatus& status : setup.UpgradeStatus) levels.push_back(status.levelFitted);
  EXPECT_THAT(levels, ElementsAre(2, 0, 3, 4, 1, 3, 5));
  PredefinedUpgradeSetsData written;
  written.SetFromUpgradeSetup(300, setup);
  EXPECT_EQ(written.UpgradeData, "0403020100030005");

  // One digit too few, one too many, and the right length with characters that are no digits. Each
  // must also clear the key that the good text left in setup.
  for (const char* broken : {"040302010003000", "04030201000300055", "0403 2010003000G"}) {
    PredefinedUpgradeSetsData{300, broken}.FillUpgradeSetup(car, setup);
    EXPECT_EQ(setup.CarDBKey, "");
  }
}

TEST(PredefinedUpgradeSets, AreChosenByIndex) {
  CarInfo car;
  car.BasePerformanceIndex = 280;
  car.PredefinedUpgradeSets = {{300, "0000000000000001"}, {340, "0000000000000002"}};
  // The highest index strictly below the target: 340 gives 300, and 341 gives 340. With no set
  // below it, the car as it is sold counts, at 280.
  const auto below = [&](int target) {
    int closest;
    PredefinedUpgradeSetsData::InitialiseFromPPIndex(car, target, closest);
    return closest;
  };
  const auto nearest = [&](int target) {
    int closest;
    PredefinedUpgradeSetsData::InitialiseFromRequestedPPIndex(car, 280, target, closest);
    return closest;
  };
  EXPECT_EQ(below(340), 300);
  EXPECT_EQ(below(341), 340);
  EXPECT_EQ(below(299), 280);
  EXPECT_EQ(nearest(330), 340);
  // The car's own 280 is only 1 away and 300 is 19 away, but a target above the car's index gets a
  // set. Only at 279 does the bare car do.
  EXPECT_EQ(nearest(281), 300);
  EXPECT_EQ(nearest(279), 280);
}

TEST(CarUpgradeStatus, KnowsALovedCar) {
  CarUpgradeStatus::All upgrades{};
  upgrades[static_cast<size_t>(eUpgradeType::NITROUS)] = {3, 3};
  // The engine is owned in full but not fitted, which isn't enough while the other upgrades are
  // missing.
  upgrades[static_cast<size_t>(eUpgradeType::ENGINE)] = {.levelOwned = 5, .levelFitted = 0};
  EXPECT_FALSE(CarUpgradeStatus::IsCarLovedOrBetter(upgrades));
  CarUpgradeStatus::UpgradeCarToLoved(upgrades);
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(upgrades));
  // Making a car loved leaves the fitted nitrous at 3, while the tyres, which began at 0, are now
  // owned up to 5.
  EXPECT_EQ(upgrades[static_cast<size_t>(eUpgradeType::NITROUS)].levelFitted, 3);
  EXPECT_EQ(upgrades[static_cast<size_t>(eUpgradeType::TYRES)].levelOwned, 5);
  EXPECT_EQ(upgrades[static_cast<size_t>(eUpgradeType::ENGINE)].levelOwned, 5) << "bought, but taken out";
  for (CarUpgradeStatus& status : upgrades) status.levelFitted = 0;
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(upgrades)) << "what is owned counts";
}

}  // namespace
