// Every frame of the road, from the start of the game to a race and back, at 1280 x 720 and with real threads beside it.
// Outside the loading screens, none should take three others' time; a window shows 60 in a second at most.
//
// A frame's time is what it takes while the machine does nothing else: work_clock.h. Long frames are listed with their
// span on the monotonic clock, as "perf record -k monotonic" and "perf report --time" want it. VEXA_QUALITY=high walks
// in another profile than that for software drawing.
#include <benchmark/benchmark.h>
#include <epoxy/gl.h>
#include <sys/resource.h>

#include <algorithm>
#include <cstdio>
#include <map>

#include "boot/warm_up_shaders.h"
#include "engine/base/background.h"
#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/draw/shading/draw_setup.h"
#include "engine/draw/shading/shader_program.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "support/played_career.h"
#include "support/played_map.h"
#include "support/played_race.h"
#include "support/played_results.h"
#include "support/played_road.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "work_clock.h"

namespace {

constexpr double kShownFor = 1000.0 / 60;  // ms
constexpr const char* kLoading = "(loading)";

struct TimedFrame {
  std::string Stretch;
  bool IsLoading = false;
  double From = 0, To = 0;      // on the clock
  double Logic = 0, Whole = 0;  // worked
  int Compiled = 0;
};

std::vector<TimedFrame> gFrames;
std::map<std::string, std::set<std::string>> gDraws;  // by the list in which they belong

void BeginFrame() {
  const bool isRace = PlayedRace::State() != RaceStateEnum::base_dont_use_this;
  if (PlayedGame::CurrentScreen() != ScreenID::Invalid)
    DrawSetup::NoteInto(&gDraws[isRace ? "Race" : "Frontend"]);
  gFrames.push_back({.IsLoading = PlayedRoad::IsLoading(),
                     .From = Milliseconds(CLOCK_MONOTONIC),
                     .Whole = Worked(),
                     .Compiled = ShaderProgram::CountCompiled()});
}

void EndLogic() {
  gFrames.back().Logic = Worked() - gFrames.back().Whole;
}

void EndFrame() {
  glFinish();
  TimedFrame& frame = gFrames.back();
  frame.Whole = Worked() - frame.Whole;
  frame.To = Milliseconds(CLOCK_MONOTONIC);
  frame.Compiled = ShaderProgram::CountCompiled() - frame.Compiled;
  frame.IsLoading |= PlayedRoad::IsLoading();
  const ScreenKey screen = PlayedGame::CurrentScreen();
  frame.Stretch = frame.IsLoading ? kLoading : screen == ScreenID::Dummy ? "Race" : EnumName(screen);
}

// The number of those that are too long.
int ReportStretch(const char* title, const std::string& stretch) {
  std::vector<TimedFrame> frames;
  std::ranges::copy_if(gFrames, std::back_inserter(frames),
                       [&](const TimedFrame& frame) { return frame.Stretch == stretch; });
  std::ranges::sort(frames, std::greater(), &TimedFrame::Whole);
  const double median = frames[frames.size() / 2].Whole, usual = std::max(median, kShownFor);
  const auto tooLong =
      std::ranges::count_if(frames, [&](const TimedFrame& frame) { return frame.Whole > 3 * usual; });
  std::printf("%s %-18s %5zu frames, median %5.1f ms, longest %6.1f ms = %4.1f shown frames\n", title,
              stretch.c_str(), frames.size(), median, frames[0].Whole, frames[0].Whole / usual);
  for (const TimedFrame& frame : std::span(frames).first(std::min<size_t>(frames.size(), 8)))
    if (frame.Whole > 1.5 * usual)
      std::printf("%s     %6.1f ms, %5.1f before the drawing, %2d shaders compiled, at %.3f,%.3f\n", title,
                  frame.Whole, frame.Logic, frame.Compiled, frame.From / 1e3, frame.To / 1e3);
  return static_cast<int>(tooLong);
}

// How long each loading screen is up, in the order in which they come: the start, to the race, back, and the same for
// the race on the other strip.
std::vector<double> LoadingSeconds() {
  std::vector<double> seconds;
  bool wasLoading = false;
  for (const TimedFrame& frame : gFrames) {
    if (!std::exchange(wasLoading, frame.IsLoading) && frame.IsLoading) seconds.push_back(0);
    if (frame.IsLoading) seconds.back() += std::max(frame.Whole, kShownFor) / 1e3;
  }
  return seconds;
}

std::vector<std::string> Stretches() {
  std::vector<std::string> stretches;
  for (const TimedFrame& frame : gFrames)
    if (!frame.IsLoading && !std::ranges::count(stretches, frame.Stretch)) stretches.push_back(frame.Stretch);
  return stretches;
}

void ReportWhole(benchmark::State& state) {
  const std::vector<double> loading = LoadingSeconds();
  rusage usage{};
  getrusage(RUSAGE_SELF, &usage);
  state.counters["s to home"] = loading.at(0);
  state.counters["s to race"] = loading.at(1);
  state.counters["s back"] = loading.at(2);
  if (loading.size() > 3) state.counters["s to airfield"] = loading[3];
  state.counters["MB"] = static_cast<double>(usage.ru_maxrss) / 1024;
  state.SetLabel(state.counters["too long"] == 0 ? "within 3" : "BEYOND 3");
}

// Writes the lists of the warm-up with what they lack. To be rid of what is no longer drawn, empty them beforehand.
void ReportDraws(const char* title) {
  const std::string file = WarmUpShaders::ListFile();
  const JsonDictPtr lists = Content::ReadObject(file);
  std::set<std::string> known;
  std::vector<std::string> written;
  int lacking = 0;
  for (const char* name : {"Frontend", "Race"}) {
    std::vector<std::string> listed;
    if (lists) lists->TryGetValue(name, listed);
    gDraws[name].insert(listed.begin(), listed.end());
    std::vector<std::string> draws;
    std::ranges::copy_if(gDraws[name], std::back_inserter(draws),
                         [&](const std::string& draw) { return known.insert(draw).second; });
    lacking += static_cast<int>(draws.size()) - static_cast<int>(listed.size());
    written.push_back(Format("\"{0}\": [\n\"{1}\" ]", name, Join(draws, "\",\n\"")));
  }
  constexpr const char* kHead =
      "// Written by ./check --bench --only Road. What a line says: src/engine/draw/shading/draw_setup.h\n";
  WriteFile(Content::Folder() + "/../" + file, Format("{0}{{ {1} }}\n", kHead, Join(written, ",\n")));
  if (lacking > 0)
    std::puts(
        Format("{0}: {1} draws were not warmed up: cp build/{2} content/{2}", title, lacking, file).c_str());
}

// What the road passes by: a race on the other strip, and the screens that one has to look for.
bool SeeTheRest(PlayedGame& game) {
  SceneLoadManager::RaceToShow = "RaceMultiHigh";
  const bool hasRaced = PlayedMap(game).StartRace(eRaceEventKind::RegulationRace) &&
                        PlayedRace(game).DriveToResult() && PlayedResults(game).LeaveForFrontend();
  SceneLoadManager::RaceToShow.clear();
  if (!hasRaced) return false;
  game.CloseNotices();
  for (const ScreenKey screen :
       {ScreenID::OwnAchievements, ScreenID::OwnRecords, ScreenID::Stats, ScreenID::Credits}) {
    VexaScreenManager::Instance()->PushScreen(screen);
    if (!game.Reach(screen)) return false;
    game.Wait(2);
  }
  return true;
}

void WalkTheRoad(benchmark::State& state, const char* title, Guidance guidance = Guidance::Skipped) {
  const bool isNew = guidance == Guidance::Followed;
  Computer computer(guidance);
  if (!isNew) PlayedRoad::StorePlayer(computer);
  AppOptions options = computer.Options();
  options.Drawing = true;
  options.OnlyScreenshots = false;
  const char* quality = std::getenv("VEXA_QUALITY");
  options.Quality = quality ? quality : "low";
  const double start = Worked();
  PlayedGame game(options, guidance);
  DoBackgroundWorkAtOnce(false);
  WarmUpShaders::AlsoWhenHeadless = true;
  Frame::Input.Add(&BeginFrame);
  Frame::Animate.Add(&EndLogic);
  Frame::Ended.Add(&EndFrame);
  game.Step(2);
  state.counters["s to first picture"] = (Worked() - start) / 1e3;
  bool isThrough = false;
  for (auto _ : state)
    isThrough = isNew ? PlayedCareer(game).PlayTo(ObjectiveEnum::FirstLadderRace)
                      : PlayedRoad(game).Walk() && SeeTheRest(game);
  for (const std::string& stretch : Stretches())
    state.counters["too long"].value += ReportStretch(title, stretch);
  ReportStretch(title, kLoading);
  if (!isThrough) return state.SkipWithError(("stuck: " + PlayedCareer::Where()).c_str());
  ReportDraws(title);
  ReportWhole(state);
}

// As at the very first start: the graphics driver has compiled nothing yet.
void RoadCold(benchmark::State& state) {
  setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
  WalkTheRoad(state, "RoadCold");
}

// With what the driver has stored in earlier runs.
void RoadWarm(benchmark::State& state) {
  WalkTheRoad(state, "RoadWarm");
}

// The lessons, the first car and the first of the crew, which always meet a cold driver.
void RoadOfANewPlayer(benchmark::State& state) {
  setenv("MESA_SHADER_CACHE_DISABLE", "true", 1);
  WalkTheRoad(state, "RoadOfANewPlayer", Guidance::Followed);
}

BENCHMARK(RoadCold)->Unit(benchmark::kSecond)->Iterations(1);
BENCHMARK(RoadWarm)->Unit(benchmark::kSecond)->Iterations(1);
BENCHMARK(RoadOfANewPlayer)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
