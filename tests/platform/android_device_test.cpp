/*
 * Checks how the facts about a device and its quality data become the settings that drawing and
 * the cars use. A device goes to BaseDevice::CreateActiveDevice, and the results are then read
 * from Shader, Draw and CarQualitySettings. Those are read without an object, so a device has to
 * be made active before its row is checked. The last test leaves the device out and feeds its own
 * JSON to the DeviceQualityDatabase.
 */
#include "platform/android_device.h"

#include "engine/draw/draw.h"
#include "platform/device_quality_database.h"
#include "support/test_game.h"

namespace {

using enum CarShaderLod;

TEST(Device, GetsTheProfileThatFitsIt) {
  const TestGame game;
  constexpr const char *kCard = "Some Card 3000", *kSoftware = "llvmpipe (LLVM 15.0.6, 256 bits)";
  // A wish outweighs the GPU in both directions: "high" lifts the software renderer from 500 to
  // 700, and "medium" lowers the card from 700 to 600. The last four rows stand on both sides of a
  // memory limit: 1025 MB still gives the desktop 700 and 4 samples, 1024 gives 400 and none, and
  // for the unknown model the step lies between 1701 and 1700.
  const struct {
    const char *Model, *GPU, *Wanted;
    int Memory, Ceiling, Samples;
    CarShaderLod Race;
  } cases[] = {
      {"Desktop", kCard, "", 8000, 700, 4, RaceSuper},
      {"Desktop", kSoftware, "", 8000, 500, 0, RaceLow},
      {"Desktop", kSoftware, "high", 8000, 700, 4, RaceSuper},
      {"Desktop", kCard, "medium", 8000, 600, 2, RaceHigh},
      {"DESKTOP", kCard, "", 1025, 700, 4, RaceSuper},
      {"Desktop", kCard, "", 1024, 400, 0, RaceSuper},
      {"Unknown", kCard, "", 1701, 500, 0, RaceMed},
      {"Unknown", kCard, "", 1700, 400, 0, RaceLow},
  };
  for (const auto& with : cases) {
    // The distance from the first row is the row's index, which a failure then shows.
    SCOPED_TRACE(&with - cases);
    BaseDevice::CreateActiveDevice(std::make_unique<AndroidDevice>(DeviceFacts{
        .Model = with.Model, .GPUName = with.GPU, .MemoryMB = with.Memory, .WantedProfile = with.Wanted}));
    EXPECT_EQ(Shader::GlobalDetailCeiling(), with.Ceiling);
    EXPECT_EQ(Draw::Samples(), with.Samples);
    EXPECT_EQ(CarQualitySettings::RaceLod(), with.Race);
  }
}

TEST(Device, HeadlessRunsTakeTheHighestUnlessTold) {
  for (const auto& [quality, lod] : {std::pair("", RaceSuper), std::pair("low", RaceLow)}) {
    const TestGame game(AppOptions{.Headless = true, .Drawing = false, .Quality = quality});
    BaseDevice::CreateActiveDevice();
    EXPECT_EQ(CarQualitySettings::RaceLod(), lod);
  }
}

TEST(Device, ProfilesMayBeOddlyWritten) {
  const TestGame game;
  DeviceQualityDatabase& database = DeviceQualityDatabase::Instance();
  database.ProcessEventAssetDataString(R"({
    "AndroidGPUQuality": [{"Device": "Lost", "Profile": "none"}, {"Device": "Card", "Profile": "ODD"}],
    "DeviceQualityProfile": [{"Profile": "Odd", "CarShowroomQuality": "FrontendLow"},
      {"Profile": "odd", "CarGarageQuality": "RaceLow", "CarShowroomQuality": 601, "CarRaceQuality": "Max"}]})");
  // "Lost" leads to the profile "none", which no entry describes, so nothing can be set.
  EXPECT_FALSE(database.SetQualityFromGPU("Lost"));
  EXPECT_TRUE(database.SetQualityFromGPU("CARD"));
  // "ODD" fits both entries, as case doesn't count, and the later one wins: the showroom follows
  // its 601 and not FrontendLow. A race level given for the garage isn't taken over; the garage
  // gets FrontendSuper.
  EXPECT_EQ(CarQualitySettings::ShowroomLod(), FrontendMed);
  EXPECT_EQ(CarQualitySettings::GarageLod(), FrontendSuper);
  EXPECT_EQ(CarQualitySettings::RaceLod(), RaceSuper);
}

}  // namespace
