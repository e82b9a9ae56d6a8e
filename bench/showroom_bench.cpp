// Frames of the running game at the dealer's, at 1280 x 720 in the profile for software drawing.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>

#include "bare_frame.h"
#include "engine/app/input_script.h"
#include "engine/object/frame.h"
#include "game.h"
#include "handover/dealer.h"
#include "platform/device_quality_database.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"

#include <epoxy/gl.h>

namespace {

// The screen, with its first car at rest and all pictures taken, for as long as this lives.
struct AtTheDealers {
  AtTheDealers() {
    Game();
    DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName("low");
    PopUpManager::Instance()->KillPopUp();
    Handover::Dealer.ScreenMode = ShowroomMode::Tier;
    VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
    const auto room = [] { return SceneManagerShowroom::IfThere(); };
    while (!room() || !room()->CurrentCarInfo()) Game().RunFrame();
    for (int i = 0; i < 180; ++i) Game().RunFrame();  // the camera comes to rest
  }
  ~AtTheDealers() {
    VexaScreenManager::Instance()->PopScreen();
    Game().RunFrame();
  }
};

void ShowroomFrame(benchmark::State& state) {
  const AtTheDealers here;
  CompareWithBareFrame(state, 1.6, [] { Frame::Run(1.0 / 60); });
}

// With the arrow held down, and then until the last car stands there. No frame should take three others' time.
void ThroughAllCars(benchmark::State& state) {
  const AtTheDealers here;
  const size_t memory = mallinfo2().uordblks;
  std::vector<double> frames;
  for (auto _ : state)
    for (InputScript player("key down RightArrow\n+2s key up RightArrow\n+4s wheel 0"); !player.IsDone();) {
      const auto start = std::chrono::steady_clock::now();
      player.Step(1.0 / 60);
      Game().RunFrame();
      glFinish();
      frames.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
  std::ranges::sort(frames);
  state.counters["longest x median"] = frames.back() / frames[frames.size() / 2];
  state.counters["kB more"] =
      (static_cast<double>(mallinfo2().uordblks) - static_cast<double>(memory)) / 1024;
}

BENCHMARK(ShowroomFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(120);
BENCHMARK(ThroughAllCars)->Unit(benchmark::kMillisecond)->Iterations(2);

}  // namespace
