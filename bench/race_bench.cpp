// Frames of the running game in the middle of a race on either strip, at 1280 x 720, beside a bare frame.
#include <benchmark/benchmark.h>

#include "bare_frame.h"
#include "cars/physics/car_physics.h"
#include "engine/object/frame.h"
#include "game.h"
#include "platform/device_quality_database.h"
#include "race_scene/race/players_car.h"
#include "race_scene/race/race_controller.h"
#include "ui/stack/scene_load_manager.h"
#include "window.h"

namespace {

constexpr int kFrames = 120;
constexpr float kMidRace = 150;  // metres

// A race that drives itself, for as long as this lives. It has come to its middle, and has been drawn.
class MidRace {
 public:
  // The scene and the profile are set before RaceShow is added, so that the race starts with both
  // in place.
  MidRace(const char* scene, const char* profile) {
    Game();
    SceneLoadManager::RaceToShow = scene;
    DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName(profile);
    mShow = new SceneObject("RaceShow");
    // The way to the race changes the scene, which would otherwise take this object with it.
    mShow->KeepAcrossScenes();
    mShow->Add("RaceShow");
    // There is no car until the race has loaded, hence the test for null before its distance is
    // read.
    RunUnseenUntil([] { return PlayersCar() && PlayersCar()->CarPhysics->DistanceTravelled > kMidRace; });
    // Everything before ran unwatched, so these frames take the first-time costs of drawing out of
    // the measurement.
    for (int i = 0; i < 3; ++i) Game().RunFrame();
  }
  // mShow outlives a change of scene, so it has to be destroyed by hand. Waiting for the frontend
  // lets the next benchmark start from there.
  ~MidRace() {
    DestroyNow(mShow);
    RaceController::Instance()->BackToFrontend();
    RunUnseenUntil([] { return SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend); });
  }

 private:
  // Runs no frame if the condition already holds. Leaves drawing watched, whatever it was before.
  static void RunUnseenUntil(bool (*isThere)()) {
    Draw::SetWatched(false);
    for (int frames = 0; !isThere(); ++frames) {
      // 3600 frames are a minute of game time at 60 a second; a race that is stuck ends here
      // instead of hanging the benchmark.
      if (frames == 60 * 60) throw std::runtime_error("the race doesn't get on");
      Game().RunFrame();
    }
    Draw::SetWatched(true);
  }

  Ref<SceneObject> mShow;
};

void RunRace(benchmark::State& state, const char* scene, const char* profile, bool drawn, double bound) {
  const MidRace race(scene, profile);
  // Has to follow the making of the race, whose constructor ends with drawing watched. Its
  // destructor does so too, so false doesn't carry over to the next benchmark.
  Draw::SetWatched(drawn);
  CompareWithBareFrame(state, bound, [] { Frame::Run(1.0 / 60); });
}

void RaceFrameBare(benchmark::State& state) {
  Game();
  const BareFrame bare;
  // Once off the clock, so that the first drawing doesn't count.
  bare.Draw();
  for (auto _ : state) bare.Draw();
}

void RaceFrame(benchmark::State& state, const char* scene) {
  RunRace(state, scene, "low", true, 1.2);
}
void RaceFrameHigh(benchmark::State& state, const char* scene) {
  RunRace(state, scene, "high", true, 4);
}
void RaceFrameLogic(benchmark::State& state) {
  RunRace(state, "Race", "low", false, 0.05);
}

BENCHMARK(RaceFrameBare)->UseRealTime()->Unit(benchmark::kMillisecond)->Iterations(kFrames);
BENCHMARK_CAPTURE(RaceFrame, Bay, "Race")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(kFrames);
BENCHMARK_CAPTURE(RaceFrame, Airfield, "RaceMultiHigh")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(kFrames);
BENCHMARK_CAPTURE(RaceFrameHigh, Bay, "Race")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(kFrames / 6);
BENCHMARK_CAPTURE(RaceFrameHigh, Airfield, "RaceMultiHigh")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(kFrames / 6);
BENCHMARK(RaceFrameLogic)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(kFrames);

}  // namespace
