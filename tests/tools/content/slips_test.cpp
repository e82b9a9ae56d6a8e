// What somebody gets wrong when he adds to the game, on the content as it is: each slip gives one line that says what and
// where.
#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <regex>

#include "content/builder.h"
#include "engine/base/file.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

using testing::ElementsAre;

namespace fs = std::filesystem;

namespace {

// One entry is one edit to one file under content, and the single line that the builder has to
// answer with. EachGivesItsLine applies it, builds, compares and takes it back.
struct Slip {
  std::string File;
  // A regular expression in the ECMAScript manner of std::regex, so brackets, braces and dots that
  // are meant as such need a backslash.
  const char* Find;  // the first place that fits; without any, the whole file is new
  // Goes in as it is: a $ or a backslash has no special meaning here, and groups of Find can't be
  // referred to.
  std::string Put;   // there
  // Compared whole, so a new wording in the builder has to be followed here letter by letter.
  std::string Says;  // behind the file and the line of that place
};

// Many of these lines rest on the content as it is: cars/FordGT.json:3 and events/Drivers.json:12
// name the lines where the first of the two stands, and 2.44 m follows from the other measures of
// the car. Whoever moves or changes those entries has to adapt the expectation too.
const Slip kSlips[] = {
    // Measures that fit no car, or not each other
    {"cars/MiniCooperS.json", R"("WheelRadius": [\d.]+)", R"("WheelRadius": 3.3)",
     "BaseTyreData.WheelRadius: 3.3 isn't between 0.2 and 0.5"},
    {"cars/MiniCooperS.json", R"("Width": [\d.]+)", R"("Width": 175)",
     "BaseChassisData.Width: 175 isn't between 1.2 and 2.4"},
    {"cars/MiniCooperS.json", R"("Wheelbase": [\d.]+)", R"("Wheelbase": 9)",
     "Wheelbase: 9 isn't between 1.7 and 3.9"},
    {"cars/MiniCooperS.json", R"("Length": [\d.]+)", R"("Length": 40)",
     "Length: 40 isn't between 2.4 and 6.5"},
    {"cars/MiniCooperS.json", R"("Length": [\d.]+)", R"("Length": 5)",
     "Length: it leaves 2.44 m behind the rear axle, where 0.35 to 1.8 would fit"},
    // Names of what isn't there
    {"cars/MiniCooperS.json", R"("Paint": "\w+")", R"("Paint": "Oragne")", "there is no paint \"Oragne\""},
    {"cars/MiniCooperS.json", R"("Front": "\w+")", R"("Front": "Terier")", "there is no Front \"Terier\""},
    {"cars/MiniCooperS.json", R"("ManufacturerID": "\w+")", R"("ManufacturerID": "id_mni")",
     "there is no manufacturer \"id_mni\""},
    {"cars/MiniCooperS.json", R"("CarEngineSound": "\w+")", R"("CarEngineSound": "Steam")",
     "there is no sound \"Engines/Steam\""},
    {"sounds/HUD.json", "Audio_SFXAudio_HUD", "Audio_SFXAduio_HUD", "there is no bus \"Audio_SFXAduio_HUD\""},
    {"events/Tier1.json", R"(\{ "ID": 1101, "Driver": "[^"]+", "Car": "\w+")",
     R"({ "ID": 1101, "Driver": "Nell Harker", "Car": "MiniCoper")", "there is no car \"MiniCoper\""},
    {"liveries/Designs.json", R"("Twin": \{)", R"("Gulll": { "Liveries": [] }, "Twin": {)",
     "there is no liveries/Gulll.svg"},
    {"liveries/Designs.json", R"("Stripes")", R"("Stripes", "Zebra")",
     "there is no car with the livery \"Zebra\""},
    // Things that are there twice
    {"cars/MiniCooperS.json", R"("DriveType": "FWD",)", R"("DriveType": "FWD", "DriveType": "RWD",)",
     "\"DriveType\" stands here twice"},
    {"cars/MiniCooperS.json", R"("Long": "[^"]+")", R"("Long": "Garrick Halberd")",
     "the car name \"Garrick Halberd\" exists already: cars/FordGT.json:3"},
    {"cars/MiniCooperS.json", R"(\{ "Name": "Union")",
     R"({ "Name": "Union", "Price": { "Cash": 900 } }, { "Name": "Union")",
     "Liveries.2: Union stands in this list already"},
    {"events/Drivers.json", R"("Name": "Otis Grubb")", R"("Name": "Nell Harker")",
     "the driver \"Nell Harker\" exists already: events/Drivers.json:12"},
    {"events/Tier1.json", R"(\{ "ID": 1102)", R"({ "ID": 1101)",
     "the event \"1101\" exists already: events/Tier1.json:17"},
    {"liveries/Designs.json", R"("Bumblebee")", R"("Bumblebee", "Stripes")",
     "the design of the livery \"Stripes\" exists already: liveries/Designs.json:3"},
    // Numbers beyond all measure, and what was left out
    {"events/Tier1.json", R"(\{ "ID": 1101, "Driver": "[^"]+",)", R"({ "ID": 1101,)",
     "event 1101: a ladder race needs a Driver"},
    {"car_paints.json", R"("Colour": \[[^\]]+\])", R"("Colour": [250, 102, 8])",
     "Rosso.Colour: 250 isn't between 0 and 1"},
    {"sounds/HUD.json", R"("Length": [\d.]+)", R"("Length": 0)",
     "HUD/Countdown: Make.Length 0 isn't between 0.005 and 60"},
    {"sounds/HUD.json", R"("Loudness": -\d+)", R"("Loudness": 9)",
     "HUD/Countdown: Make.Loudness 9 isn't between -50 and -8"},
    {"cars/MiniCooperS.json", R"("GearRatios": \[)", R"("GearRatios": [1, )",
     "BaseGearBoxData.GearRatios: each gear must be longer than the one before"},
    {"events/Tier1.json", R"("Time": 16.7, )", "", "event 1101: it needs a Time"},
    {"events/Tier1.json", R"(, "Cash": 860)", "", "event 1101: it pays no Cash"},
    {"events/Drivers.json", R"("Style": "Cautious")", R"("Style": "Cautius")",
     "there is no style \"Cautius\" of driving"},
    {"texts/en/map.json", R"(Ends in \{0\})", "Ends in {0",
     "TEXT_FCAR_EVENT_EXPIRES_IN has a { that begins no value such as {0}"},
    {"configuration/Currencies.json", R"("GoldToFillTank": 4)", R"("GoldToFillTank": -4)",
     "nothing here can be below 0"},
    {"events/Game.json", R"("Tier1CarDeliveryTime": 1)", R"("Tier1CarDeliveryTime": -1)",
     "nothing here can be below 0"},
    {"events/Tier2.json", R"("Restrictions": \[)",
     R"("Restrictions": [ { "Name": "TEXT_OK", "Events": [] },)", "a cup needs Events"},
    {"events/Tier3.json", R"("ID": 3402, "Driver": "[^"]+", "Car": "\w+")",
     R"("ID": 3402, "Driver": "Tomas Brandt", "Car": "KazamaRaijin")",
     "event 3402: KazamaRaijin may not enter it with the upgrades that it needs for its time"},
    {"events/Tier1.json", R"("Cash": 860 \},)", R"("Cash": 860 })", "a comma is missing"},
    {"texts/de/career.json", R"("TEXT_RACE_PIN_HALF_MILE": "[^"]+")", R"("TEXT_RACE_PIN_HALF_MILE": "")",
     "TEXT_RACE_PIN_HALF_MILE is empty"},
    {"texts/de/pause_and_loading.json", R"("TEXT_PAUSE_TITLE": "[^"]+")", R"("TEXT_PAUSE_TITLE": "漢")",
     "TEXT_PAUSE_TITLE has a letter that the game can't show: 漢"},
    {"sounds/Slip.json", nullptr,
     R"({ "HUD/Slip": { "Bus": "Audio_SFXAudio_HUD", "Make": { "Length": 1 } } })",
     "HUD/Slip: it has no Parts, so nothing is heard"},
    {"templates/Screens/Slip.json", nullptr,
     R"({ "components": [ { "TextSprite": { "Text": "TEXT_BUTTON_OK" } } ] })",
     "/Slip shows TEXT_BUTTON_OK as it stands here: it lacks an AutoTranslateGlintSpriteText"},
    {"insets/PrizeCards.json", "Shop/Cash1", "Shop/Cash9", "there is no picture Shop/Cash9"},
    {"sounds/Music/CrewMusic.json", R"("Bars": \d+)", R"("Bars": 0)",
     "Music/CrewMusic: Music.Sections.Alley.Bars 0 isn't between 1 and 64"},
    {"pictures/Icons/Slip.svg", nullptr,
     R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"><rekt/></svg>)",
     "there is no element <rekt>"},
};

// Each test works on its own copy of the content, so that it may spoil files at will. Change makes
// a slip in that copy, and Build runs the builder over it and gives its mistakes as lines.
class Slips : public testing::Test {
 protected:
  Slips() {
    // A run that was ended midway never came to its destructor and may have left a folder with the
    // same process number.
    fs::remove_all(mFolder);
    fs::create_directories(mFolder);
    fs::copy(mTree / "content", mFolder / "content", fs::copy_options::recursive);
    // The builder also looks into the code for names of sounds, and reports it by a path from the
    // content folder such as ../src/audio/audio_event.h. The links make that path lead somewhere
    // from the copy too.
    for (const char* code : {"src", "tools"}) fs::create_directory_symlink(mTree / code, mFolder / code);
  }
  // remove_all takes away the links to src and tools themselves and doesn't follow them, so the
  // real code stays.
  ~Slips() override { fs::remove_all(mFolder); }

  // With what was built already, as links: the builder writes no file in its place.
  Strings Build(const Strings& only) {
    // What an earlier build made from a faulty file must not pass for finished in the next one.
    fs::remove_all(mFolder / "out");
    // A hard link shares its bytes with the file it was made from, so a builder that wrote into an
    // existing file would change the real output as well. Links like these also need both folders
    // on one file system, which is why mFolder lies beside mBuilt.
    fs::copy(mBuilt, mFolder / "out", fs::copy_options::recursive | fs::copy_options::create_hard_links);
    Strings lines;
    // The line number is written even when it is 0, which stands for a mistake that has no place
    // in the file, such as a part that is missing.
    for (const Mistake& mistake : Builder({mFolder / "content", mFolder / "out", only, 2}).Run())
      lines.push_back(mistake.File + ":" + std::to_string(mistake.Line) + ": " + mistake.Text);
    return lines;
  }

  // Gives the line of the change.
  int Change(const std::string& file, const char* find, const std::string& put) {
    // A file that should be changed but isn't there makes value() throw, which ends the test.
    // Without find the text stays empty and the file is written from put alone.
    const std::string text = find ? ReadFile(mFolder / "content" / file).value() : std::string();
    // The match holds iterators into text, so text must stay unchanged until the new file is
    // written and the position is read.
    std::smatch place;
    // A pattern that fits nowhere would leave the file without its slip, so it is reported here by
    // name rather than only as a missing mistake later.
    EXPECT_TRUE(!find || std::regex_search(text, place, std::regex(find))) << file << " has no " << find;
    WriteFile(mFolder / "content" / file, find ? place.prefix().str() + put + place.suffix().str() : put);
    return find ? LineAt(text, static_cast<size_t>(place.position())) : 1;
  }

  // The order of these members matters, as each is worked out from the one before. If the built
  // content were /a/b/c, the tree would be /a and the copy /a/b/slips_ with the process number.
  const fs::path mBuilt = Content::Folder(), mTree = mBuilt.parent_path().parent_path();
  // The process number keeps runs at the same time out of each other's folder.
  const fs::path mFolder = mBuilt.parent_path() / ("slips_" + std::to_string(getpid()));
};

// All slips share one copy of the content, since copying it for each would take long; so every
// round has to leave the copy as it found it.
TEST_F(Slips, EachGivesItsLine) {
  for (const Slip& slip : kSlips) {
    // Read before the change. It stays empty for a file that the slip adds, which decides below
    // whether to restore or to remove.
    const std::optional<std::string> before = ReadFile(mFolder / "content" / slip.File);
    const int line = Change(slip.File, slip.Find, slip.Put);
    // ElementsAre with one line asks for exactly one: a slip that draws a second mistake fails as
    // well. The new sounds/Slip.json, for example, has to give "sounds/Slip.json:1: HUD/Slip: it
    // has no Parts, so nothing is heard".
    EXPECT_THAT(Build({slip.File}), ElementsAre(Format("{0}:{1}: {2}", slip.File, line, slip.Says)));
    // Otherwise the next slip would be built on top of this one, and two slips in the same file
    // would be reported together.
    if (before)
      WriteFile(mFolder / "content" / slip.File, *before);
    else
      fs::remove(mFolder / "content" / slip.File);
  }
}

// Stands apart from the table because what is missing has no line: the builder gives 0, not the
// line of the change.
TEST_F(Slips, ACarNeedsABody) {
  // The comma before it goes too, so that the rest remains valid JSON. The pattern ends at the
  // first closing brace, so it fits only as long as Body holds no object of its own.
  Change("cars/MiniCooperS.json", R"(,\s*"Body": \{[^}]*\})", "");
  EXPECT_THAT(
      Build({"cars/MiniCooperS.json"}),
      ElementsAre("cars/MiniCooperS.json:0: it has no Body: copy that of another car, and change it"));
}

// Replaces six settings files, in which good values stand among the bad ones; the good ones must
// give no line. Line breaks within the texts count, as the expected line numbers are counted from
// the start of each.
TEST_F(Slips, SettingsNameWhatIsThereAndWhenItHolds) {
  const auto write = [&](const char* name, const char* text) {
    WriteFile(mFolder / "content/configuration" / (name + std::string(".json")), text);
  };
  // "fordgt" passes although the car is written FordGT, so case doesn't matter here, and the
  // unknown "Kazamma" is reported in small letters. The empty MessageBodyEnd gives no mistake.
  // 31/02/2027 has the right form but is no day of the calendar.
  write("SpecialOffers", R"({ "Offers": [
    { "Name": "Cars", "Type": "AllCars", "Amount": 20, "StartDate": "01/02/2027", "EndDate": "2027-03-01",
      "Specifics": ["Kazama", "fordgt",
        "Kazamma"],
      "MessageTitle": "TEXT_NOPE", "MessageBodyEnd": "",
      "MessageImage": "advisors_agnet" },
    { "Name": "Upgrades", "Type": "Upgrades", "Amount": 20,
      "Specifics": ["Gearbox", "carb", "Stage3",
        "wings"],
      "EndDate": "31/02/2027 18:00" } ] })");
  // "Frod" is looked up with id_ before it, and the message shows it so. In Restrictions the case
  // does matter: "Kazama" passes, "kazama" doesn't. The second entry has no EndDate at all, which
  // is reported as an empty date, while the first may lack its StartDate.
  write("FeatureCars", R"({ "FeatureCars": [ { "EndDate": "01/03/2027",
    "Car": "FordGTT",
    "ManufacturerFeature": "Frod",
    "RaceEvents": [ { "EventID": 99001, "AICar": "FordGT", "EventName": "TEXT_NOPE", "Restrictions": [
      { "RestrictionType": "CAR_MANUFACTURER", "Manufacturer": "Kazama" },
      { "RestrictionType": "CAR_MANUFACTURER", "Manufacturer": "kazama" } ] } ] },
    { "Car": "FordGT", "StartDate": "June" } ] })");
  // Discounts are shares of 1, so 15 and 25, written as percent, are refused. The index in
  // TierDiscounts[1] counts from 0 and means the second entry.
  write("AgentDealsConfiguration", R"({ "CarExclusionList": ["FordGT"], "PostSuperNitrousDiscount": 25,
    "TierDiscounts": [ { "Discounts": [0.15, 0.3] },
      { "Discounts": [15] } ] })");
  // The Type decides what Data is: "10000" is fine for Cash, whereas for Car it has to name one.
  write("Prizes", R"({ "Prizes": [ { "ID": 1, "Type": "Cash", "Data": "10000" },
    { "ID": 2, "Type": "Car", "Data": "FordGTT" } ] })");
  // Here manufacturers are given by their whole ID, unlike the ManufacturerFeature above.
  write("RPBonusConfiguration", R"({ "RPBonuses": [ { "Type": "CAR_BONUS", "CarBonus": 0.01 },
    { "Type": "WEEKEND_BONUS", "WeekendName": "TEXT_NOPE" },
    { "Type": "CAR_SPECIFIC_BONUS", "Cars": ["FordGT", "FordGTT"] },
    { "Type": "MANUFACTURER_BONUS", "Manufacturers": ["id_frod"] },
    { "Type": "FEATURE_CAR_BONUS", "StartTime": "June" } ] })");
  write("Seasons", R"({ "Events": [ { "ID": 1, "EventTitle": "TEXT_NOPE" } ] })");
  // The message recommends the full form, but a date without a time passes too, as 01/02/2027 and
  // 2027-03-01 do above.
  const std::string date = "is no date; write it as 25/12/2026 18:00:00";
  // The order is part of the test: by file, then by line as a number, so that 10 follows 9. The
  // pattern takes in the other settings files as well, and they must give nothing.
  EXPECT_THAT(
      Build({"configuration/*"}),
      ElementsAre(
          "configuration/AgentDealsConfiguration.json:1: PostSuperNitrousDiscount: 25 isn't between 0 and 1",
          "configuration/AgentDealsConfiguration.json:3: TierDiscounts[1].Discounts: 15 isn't between 0 and "
          "1",
          "configuration/FeatureCars.json:2: there is no car \"FordGTT\"",
          "configuration/FeatureCars.json:3: there is no manufacturer \"id_frod\"",
          "configuration/FeatureCars.json:4: there is no text \"TEXT_NOPE\"",
          "configuration/FeatureCars.json:6: there is no manufacturer called \"kazama\"",
          "configuration/FeatureCars.json:7: EndDate: \"\" " + date,
          "configuration/FeatureCars.json:7: StartDate: \"June\" " + date,
          "configuration/Prizes.json:2: there is no car \"FordGTT\"",
          "configuration/RPBonusConfiguration.json:2: there is no text \"TEXT_NOPE\"",
          "configuration/RPBonusConfiguration.json:3: there is no car \"FordGTT\"",
          "configuration/RPBonusConfiguration.json:4: there is no manufacturer \"id_frod\"",
          "configuration/RPBonusConfiguration.json:5: StartTime: \"June\" " + date,
          "configuration/Seasons.json:1: there is no text \"TEXT_NOPE\"",
          "configuration/SpecialOffers.json:4: there is no car or manufacturer \"kazamma\"",
          "configuration/SpecialOffers.json:5: there is no text \"TEXT_NOPE\"",
          "configuration/SpecialOffers.json:6: there is no texture \"CharacterCards/advisors_agnet\"",
          "configuration/SpecialOffers.json:9: \"wings\" is no kind of upgrade, and no stage of one",
          "configuration/SpecialOffers.json:10: EndDate: \"31/02/2027 18:00\" " + date));
}

// Nobody who names a faulty thing, or is measured by it, has a mistake of his own.
TEST_F(Slips, OnlyTheCauseIsListed) {
  // A car of 820 tons could hardly keep any time that a race asks of it, yet only its Mass may be
  // reported.
  const int mass = Change("cars/MiniCooperS.json", R"("Mass": \d+)", R"("Mass": 820000)");
  // Here the cause lies on the other side: the sound list is sound in itself, and the header that
  // still asks for "HUD/Go" is what gets the line.
  const int sound = Change("sounds/HUD.json", R"("HUD/Go")", R"("HUD/Gone")");
  const int code = LineAt(ReadFile(mTree / "src/audio/audio_event.h").value(),
                          ReadFile(mTree / "src/audio/audio_event.h")->find("\"HUD/Go\""));
  EXPECT_GT(sound, 0);
  // The empty list restricts the build to nothing, so mistakes from the content and from the code
  // come together.
  EXPECT_THAT(
      Build({}),
      ElementsAre(Format("../src/audio/audio_event.h:{0}: there is no sound \"HUD/Go\"", code),
                  Format("cars/MiniCooperS.json:{0}: BaseChassisData.Mass: 820000 isn't between 300 and 5000",
                         mass)));
}

// Ten minutes of numbers that are far too large or small, 0 or below it. A file that would hold the builder up for ever
// ends this program with its line.
TEST_F(Slips, NoNumberHoldsTheBuilderUp) {
  if (!std::getenv("VEXA_LONG")) GTEST_SKIP() << "./check --long tries it";
  // The same seed tries the same numbers again, though the clock decides how many rounds of them
  // fit in.
  const char* seed = std::getenv("VEXA_SEED");
  Random random(seed ? std::strtoull(seed, nullptr, 10) : 1);
  // They multiply what stands in the file, so a number that is 0 there remains 0 whatever is
  // picked.
  const std::vector<double> factors = {1000, 0.001, 0, -1, -1000, 30, 1e9, 1e30};
  // Takes the one character before the number along, but only looks at the one behind it. In [1,2]
  // the comma is thereby left over to begin the match of the 2.
  const std::regex numberBetween(R"([\[ ,"]-?\d+(\.\d+)?(?=[\], }"]))");
  // Grouped by the first part of the path. A file directly in content has no slash, so substr
  // gives its whole name and it forms a group of its own. Picking the group first and then the
  // file keeps large folders from crowding out small ones.
  std::map<std::string, Strings> folders;
  for (const std::string& file : ListFiles(mFolder / "content", true))
    if (!file.ends_with(".md")) folders[file.substr(0, file.find('/'))].push_back(file);
  std::vector<Strings> kinds;
  for (const auto& [folder, files] : folders) kinds.push_back(files);

  const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(10);
  // The time is looked at between rounds only, so the last build may run past the end.
  while (std::chrono::steady_clock::now() < end) {
    std::map<std::string, std::string> before;
    // Counts different files, so content needs at least 25 that hold a number for this to finish.
    while (before.size() < 25) {
      const std::string file = random.Pick(random.Pick(kinds));
      if (file.find('/') == file.npos && random.Range(0, 20) > 0) continue;  // all cars would be made anew
      const std::string text = ReadFile(mFolder / "content" / file).value();
      const std::vector<std::smatch> numbers(std::sregex_iterator(text.begin(), text.end(), numberBetween),
                                             {});
      // The order matters: a file without numbers is never noted. One that was changed in this
      // round already is refused by emplace, which keeps its original text for restoring.
      if (numbers.empty() || !before.emplace(file, text).second) continue;
      const std::smatch& number = random.Pick(numbers);
      // Leaves out the character before the number: of the match "[2.5" the 2.5 is taken, with a
      // size of 3.
      const auto start = static_cast<size_t>(number.position()) + 1, size = number.str().size() - 1;
      // to_string writes no exponent, so 2.5 by 1000 becomes 2500.000000, and 1e30 gives a long
      // row of digits.
      const std::string put = std::to_string(std::stod(text.substr(start, size)) * random.Pick(factors));
      WriteFile(mFolder / "content" / file, text.substr(0, start) + put + text.substr(start + size));
    }
    // Which mistakes come is of no interest; what counts is that the builder returns.
    Build({});
    // Each round starts from good content, or the factors would pile up over ten minutes.
    for (const auto& [file, text] : before) WriteFile(mFolder / "content" / file, text);
  }
}

}  // namespace
