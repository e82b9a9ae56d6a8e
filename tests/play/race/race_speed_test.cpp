#include <fstream>

#include "cars/physics/car_physics.h"
#include "engine/draw/draw.h"
#include "engine/draw/shading/shader_program.h"
#include "support/played_race.h"

namespace {

// By this process, from any file. Asking reads a little, too.
long BytesRead() {
  std::ifstream counts("/proc/self/io");
  std::string name;
  long bytes = 0;
  counts >> name >> bytes;
  return bytes;
}

class RaceAtQuality : public testing::TestWithParam<const char*> {};

TEST_P(RaceAtQuality, LoadsAndCompilesNothingFromTheGreenLightToTheLine) {
  setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);  // the driver's own reading isn't ours
  PlayedGame game(AppOptions{.Headless = true, .Width = 320, .Height = 180, .Quality = GetParam()});
  PlayedRace race(game);
  Draw::SetWatched(false);
  const RaceEventData& event = race.FirstLadderRace();
  race.TakeCarLike(event);
  race.Start(event);
  ASSERT_TRUE(race.WaitFor(RaceStateEnum::setup));

  // Two frames in a second are drawn, and the first one of each state.
  int frames = 0, compiled = 0;
  long read = 0;
  RaceStateEnum state = RaceStateEnum::setup;
  ASSERT_TRUE(race.DriveUntil([&] {
    if (std::exchange(state, PlayedRace::State()) != state) frames = 0;
    Draw::SetWatched(state == RaceStateEnum::setup || frames++ % 30 == 0);
    if (state <= RaceStateEnum::countdown) {
      compiled = ShaderProgram::CountCompiled();
      read = BytesRead();
    }
    return state == RaceStateEnum::race && PlayedRace::Car().DistanceTravelled > 400;
  }));
  EXPECT_TRUE(PlayedRace::Car().HasUsedNitrous);
  EXPECT_EQ(ShaderProgram::CountCompiled(), compiled);
  EXPECT_LT(BytesRead() - read, 150);
}

INSTANTIATE_TEST_SUITE_P(Speed, RaceAtQuality, testing::Values("low", "high"));

}  // namespace
