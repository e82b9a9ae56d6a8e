// Frames of the map at 1280 x 720, beside a bare frame; and the longest one when it opens or turns, beside a usual one.
#include <benchmark/benchmark.h>

#include <chrono>

#include "bare_frame.h"
#include "engine/object/frame.h"
#include "game.h"
#include "platform/device_quality_database.h"
#include "screens/map/career_mode_map_screen.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "window.h"

namespace {

using Frames = std::vector<double>;  // milliseconds

// Times 60 frames, the first of them together with the given action. The result is sorted, so
// back() is the longest frame and [30] a middle one; which frame it was is lost.
Frames Measure(const std::function<void()>& atFirst) {
  Frames frames;
  for (int i = 0; i < 60; ++i) {
    const auto start = std::chrono::steady_clock::now();
    if (i == 0) atFirst();
    Frame::Run(1.0 / 60);
    Finish();
    frames.push_back(
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
  }
  std::ranges::sort(frames);
  return frames;
}

void MapFrame(benchmark::State& state) {
  App& game = Game();
  DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName("low");
  PopUpManager::Instance()->KillPopUp();
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  // The result is dropped; this only lets 60 frames pass before the map is opened.
  Measure([] {});
  state.counters["opening"] = Measure([&] { screens->PushScreen(ScreenID::CareerModeMap); }).back();
  PopUpManager::Instance()->KillPopUp();
  // Throws if another screen is the active one, so the map must be open by now.
  auto& map = dynamic_cast<CareerModeMapScreen&>(*screens->ActiveScreen());
  state.counters["usual"] = Measure([] {})[30];
  state.counters["turning"] = Measure([&] { map.OnNextTier(); }).back();
  state.counters["turning back"] = Measure([&] { map.OnPreviousTier(); }).back();

  CompareWithBareFrame(state, 1.6, [] { Frame::Run(1.0 / 60); });
  // Takes the map off again and runs a frame, so that a later benchmark in the same game doesn't
  // start on top of it.
  screens->PopScreen();
  game.RunFrame();
}

BENCHMARK(MapFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(120);

}  // namespace
