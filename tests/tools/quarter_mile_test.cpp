// Runs tools/quartermile as somebody would who tunes a car.
#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "engine/base/file.h"

namespace fs = std::filesystem;

// Starts the real program through the shell, in a folder and with a file whose names contain
// spaces, so that careless quoting shows up.
class QuarterMile : public testing::Test {
 protected:
  struct Result {
    int ExitCode;
    std::string Output, Errors;
  };

  QuarterMile() { fs::create_directories(mFolder); }
  // Removes the folder above cars as well, which belongs to the test too and may hold a
  // car_rules.json.
  ~QuarterMile() override { fs::remove_all(mFolder.parent_path()); }

  Result Try(const std::string& program, const std::string& record) {
    WriteFile(mFolder / "my car.json", record);
    // Handed over by the environment and quoted in the command, so that no character of a path is
    // read as shell syntax.
    setenv("FOLDER", mFolder.c_str(), 1);
    setenv("PROGRAM", program.c_str(), 1);
    // Started from within the folder, so that messages begin with the bare "my car.json". What
    // system returns is a wait status, from which WEXITSTATUS takes the exit code.
    const int status = std::system(R"(cd "$FOLDER" && "$PROGRAM" "my car.json" >output 2>errors)");
    return {WEXITSTATUS(status), ReadFile(mFolder / "output").value_or(""),
            ReadFile(mFolder / "errors").value_or("")};
  }

  // The program is looked for beside the test itself, wherever that was started from; /proc makes
  // this a matter of Linux. mProgram needs this member to be set first.
  const fs::path mPrograms = fs::read_symlink("/proc/self/exe").parent_path();
  const std::string mProgram = mPrograms / "quarter_mile";
  // One level deeper than needed for a single file, because the rules for all cars are looked for
  // in the folder above the car's.
  const fs::path mFolder =
      fs::temp_directory_path() / ("vexa quarter mile " + std::to_string(getpid())) / "cars";
};

// Lets the expected results be broken over several lines. It is applied to both sides, and as it
// removes line breaks too, their number has to be checked separately.
static std::string Closely(std::string text) {
  std::erase_if(text, [](char letter) { return letter == ' ' || letter == '\n'; });
  return text;
}

// A record has to begin with its brace, since the test cuts that off to put kIndex in front.
struct TriedCar {
  const char *Record, *Runs;  // a line with its own change speeds, and one with the best
};

// Times for the index, without outer braces so that it fits into any record. Between two of them
// the index runs evenly: 13.4646845 s lies 0.0353 s below the 13.5 for 300, of 1.5 s to the 12 for
// 400, which gives 302. Slower than all of them, or never arriving, gives 1.
constexpr const char* kIndex = R"("PPData": {"PP100Time": 17, "PP200Time": 15, "PP300Time": 13.5,
  "PP400Time": 12, "PP500Time": 11, "PP600Time": 10})";

// The results are those of a second program, written apart from this one by the same rules. Each digit
// counts: replays, opponents and prices hang on them.
constexpr TriedCar kTriedCars[] = {
    // All else as a new record has it: no change speeds, so each gear is left at once.
    {R"({"BaseRedlineRPM": 6500, "OptimalLaunchRPM": 3000, "BaseEngineData": {"BaseTorqueCurve": [[1000,
      150, 0.05, 0.05], [4500, 300, 0, 0], [7000, 240, -0.03, 0]]}})",
     R"({"speeds":[0,0,0,0,0,0],"steps":1319,"time":26.351685,"mph":72.668755,"sixty":22.768047,
      "hundred":-1,"pp":1,"shifts":[7,17,27,37,47]}
      {"speeds":[36.81578,63.92558,92.52388,115.275635,137.87871,0],"steps":675,"time":13.4646845,
      "mph":115.36678,"sixty":5.36816,"hundred":10.62652,"pp":302,"shifts":[162,288,466]})"},
    // Launched with too many revs for its tyres: they spin through first gear and into second.
    {R"({"BaseRedlineRPM": 6400, "OptimalLaunchRPM": 5200, "TransmissionLoss": 13.5,
      "BaseEngineData": {"BaseTorqueCurve": [[800, 420, 0, 0.1], [3900, 690, 0, 0], [6900, 510, -0.1, 0]]},
      "BaseGearBoxData": {"GearRatios": [2.9, 1.9, 1.3, 1], "FinalGearRatio": 3.7,
      "DebugChangeGearAtMPH": [41, 66, 97, 126]}, "BaseTyreData": {"TireGripMax": 4700,
      "WheelSpinGripCurve": [[0, 1, 0, -0.3], [0.5, 0.86, -0.28, -0.28], [2, 0.6, 0, 0]],
      "RPMVsExtraWheelSpinCurve": [[800, 0, 0, 0], [3600, 0, 0, 0], [6900, 1.4, 0, 0]]}})",
     R"({"speeds":[41,66,97,126],"steps":711,"time":14.189711,"mph":129.15913,"sixty":7.1235228,
      "hundred":10.771002,"pp":254,"shifts":[258,388,521]}
      {"speeds":[44.392235,67.75657,99.02885,126],"steps":711,"time":14.19665,"mph":129.0687,
      "sixty":7.1349826,"hundred":10.771706,"pp":254,"shifts":[280,397,531]})"},
    // Its first change speed lies beyond the red line, where the engine brakes: it stays in first gear.
    {R"({"BaseRedlineRPM": 5600, "OptimalLaunchRPM": 2500, "BaseChassisData": {"Mass": 1000},
      "BaseEngineData": {"BaseTorqueCurve": [[900, 200, 0, 0], [6000, 260, 0, 0]]},
      "BaseGearBoxData": {"GearRatios": [2.5, 1.4, 1], "FinalGearRatio": 3.9, "DebugChangeGearAtMPH": [43.4,
      95, 120], "ClutchDelay": 0.35}, "BaseTyreData": {"FrontAxleDriven": true, "RearAxleDriven": false}})",
     R"({"speeds":[43.4,95,120],"steps":1110,"time":22.171944,"mph":43.036865,"sixty":-1,"hundred":-1,
      "pp":1,"shifts":[]}
      {"speeds":[42.733097,76.309105,120],"steps":622,"time":12.414748,"mph":107.184006,"sixty":4.1854053,
      "hundred":8.908263,"pp":372,"shifts":[126,277]})"},
    // All wheels driven, slow shifts, and a bottle.
    {R"({"BaseRedlineRPM": 8200, "OptimalLaunchRPM": 4000, "TransmissionLoss": 9,
      "BaseEngineData": {"BaseTorqueCurve": [[1100, 90, 0, 0.02], [6100, 210, 0, 0], [8700, 190, 0, 0]]},
      "BaseGearBoxData": {"GearRatios": [3.4, 2.4, 1.85, 1.5, 1.25, 1.05, 0.9, 0.78], "FinalGearRatio": 4.1,
      "ClutchDelay": 0.5, "ClutchDelayFirstGear": 0.3, "DebugChangeGearAtMPH": [30, 45, 58, 70, 85, 100, 118,
      140]}, "BaseTyreData": {"FrontAxleDriven": true}, "BaseNitrousData": {"Duration": 2.5,
      "HorsePowerIncrease": 160, "IsContinuous": true}})",
     R"({"speeds":[30,45,58,70,85,100,118,140],"steps":757,"time":15.103824,"mph":100.50956,
      "sixty":7.284152,"hundred":14.547198,"pp":195,"shifts":[160,243,336,408,506,729]}
      {"speeds":[43.802784,62.05396,80.502426,99.28633,119.14358,141.83762,165.47719,140],"steps":697,
      "time":13.910284,"mph":110.932625,"sixty":5.77435,"hundred":11.336764,"pp":273,
      "shifts":[204,297,381,544]})"},
    // Torque that jumps, a red line beyond the last key, and fewer change speeds than gears.
    {R"({"BaseRedlineRPM": 9000, "OptimalLaunchRPM": 1500, "BaseEngineData": {"BaseTorqueCurve": [[1000,
      260, 0, 0], [3000, 260, 0, 0], [3000, 120, 0, 0], [6000, 330, 0, null], [8000, 180, null, 0]]},
      "BaseGearBoxData": {"GearRatios": [3, 2, 1.5, 1.2], "DebugChangeGearAtMPH": [45, 70]}})",
     R"({"speeds":[45,70,0,0],"steps":709,"time":14.155972,"mph":110.40807,"sixty":5.575973,
      "hundred":12.631356,"pp":256,"shifts":[209,326,336]}
      {"speeds":[21.903261,32.854893,43.806522,0],"steps":829,"time":16.550444,"mph":88.862854,
      "sixty":8.782435,"hundred":-1,"pp":122,"shifts":[97,153,230]})"},
    // Too weak to get away.
    {R"({"BaseRedlineRPM": 6000, "OptimalLaunchRPM": 3000, "BaseEngineData": {"BaseTorqueCurve": [[1000,
      2, 0, 0], [6500, 2, 0, 0]]}})",
     R"({"speeds":[0,0,0,0,0,0],"steps":30000,"time":-1,"mph":0,"sixty":-1,"hundred":-1,"pp":1,
      "shifts":[7,17,27,37,47]}
      {"speeds":[33.977253,58.996853,85.390205,106.38777,127.24813,0],"steps":30000,"time":-1,"mph":0,
      "sixty":-1,"hundred":-1,"pp":1,"shifts":[]})"},
};

TEST_F(QuarterMile, IsDrivenToTheLastDigit) {
  for (const TriedCar& car : kTriedCars) {
    // Names the car in a failure, as all run through the same checks.
    SCOPED_TRACE(car.Record);
    // The + 1 skips the record's own opening brace, which now stands before kIndex.
    const Result result = Try(mProgram, std::string("{") + kIndex + ", " + (car.Record + 1));
    EXPECT_EQ(result.ExitCode, 0);
    EXPECT_EQ(result.Errors, "");
    EXPECT_EQ(std::ranges::count(result.Output, '\n'), 2);
    EXPECT_EQ(Closely(result.Output), Closely(car.Runs));
  }
}

TEST_F(QuarterMile, RefusesWhatIsNoCar) {
  // Only the start of each message is compared. A missing torque curve has no line to name, unlike
  // the other three.
  const struct {
    const char *Record, *Error;
  } cases[] = {
      {"{\n\"BaseRedlineRPM\": ", "my car.json:1: this { is never closed"},
      {"[]", "my car.json:1: this must be an object"},
      {R"({"BaseRedlineRPM": 6000})", "my car.json: a car needs a torque curve"},
      {R"({"BaseRedlineRPM": "6000"})", "my car.json:1: BaseRedlineRPM: this is a text, not a number"},
  };
  for (const auto& file : cases) {
    const Result result = Try(mProgram, file.Record);
    // A refused file must leave the output empty, so that nobody takes half a result for a run.
    EXPECT_EQ(result.ExitCode, 1);
    EXPECT_EQ(result.Output, "");
    EXPECT_TRUE(result.Errors.starts_with(file.Error)) << result.Errors;
  }
}

// A missing red line isn't refused like a missing torque curve: the car is still run twice, and
// the reason for its poor result goes to the errors.
TEST_F(QuarterMile, TellsWhyACarWithoutARedLineGoesNowhere) {
  const Result result =
      Try(mProgram, R"({"BaseEngineData": {"BaseTorqueCurve": [[1000, 200], [7000, 200]]}})");
  EXPECT_EQ(result.ExitCode, 0);
  EXPECT_EQ(std::ranges::count(result.Output, '\n'), 2);
  EXPECT_EQ(result.Errors, "my car.json: BaseRedlineRPM: with 0 the engine has no revs to pull with\n");
}

// Beside the rules that all cars share, it is one of the game's own: what its file leaves out is worked out.
TEST_F(QuarterMile, CompletesACarOfTheGame) {
  const std::string car = R"({"BaseEngineData": {"BaseTorqueCurve": [[1000, 200], [7000, 200]]}})";
  // The + 1 drops the first quote of kIndex, so that the rules hold "CarPPData" where a record
  // would have "PPData".
  WriteFile(mFolder.parent_path() / "car_rules.json", std::string("{\"Car") + (kIndex + 1) + "}");
  // The car gives neither a red line nor change speeds nor an index, and still there must be no
  // complaint.
  const Result result = Try(mProgram, car);
  EXPECT_EQ(result.ExitCode, 0);
  EXPECT_EQ(result.Errors, "");
  // The first line with its line break. The whole output has to be this twice, so the run with its
  // own change speeds equals the one with the best.
  const std::string own = result.Output.substr(0, result.Output.find('\n') + 1);
  EXPECT_EQ(result.Output, own + own) << "its own change speeds are the best ones";
  // An index above 1 shows that the rules were found and the car arrived in a reasonable time. The
  // comma keeps 1 apart from 100 or more.
  EXPECT_EQ(own.find("\"pp\":1,"), std::string::npos);
}

TEST_F(QuarterMile, IsBuiltWhenItIsAskedFor) {
  // The script builds the program before it runs it, which is cheap only where the test itself
  // comes from that build folder.
  if (mPrograms.parent_path().filename() != "build") GTEST_SKIP() << "it would build everything once more";
  const std::string record =
      R"({"BaseRedlineRPM": 6500, "Wings": 2, "BaseEngineData": {"BaseTorqueCurve": [[900, 9], [7000, 9]]}})";
  // Leads from the folder of the programs up past build to the tools of the tree.
  const Result result = Try(mPrograms / "../../tools/quartermile", record);
  EXPECT_EQ(result.ExitCode, 0) << result.Errors;
  EXPECT_EQ(result.Output, Try(mProgram, record).Output);
  // An unknown field is only pointed out, and the exit code stays 0. The comparison is exact, so
  // nothing that the build prints may get into the errors either.
  EXPECT_EQ(result.Errors, "my car.json:1: Wings: there is no such field\n");
}
