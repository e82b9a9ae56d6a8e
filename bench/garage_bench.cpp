// Frames of the running game in the workshop, at 1280 x 720, beside a bare frame.
#include <benchmark/benchmark.h>

#include "bare_frame.h"
#include "engine/object/frame.h"
#include "game.h"
#include "platform/device_quality_database.h"
#include "screens/background_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/popups/pop_up_manager.h"
#include "window.h"

namespace {

void RunWorkshop(benchmark::State& state, const char* profile, double bound) {
  App& game = Game();
  DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName(profile);
  PopUpManager::Instance()->KillPopUp();
  BackgroundManager::Instance()->UnloadGarage();  // that of another profile
  VexaScreenManager::Instance()->PushScreen(ScreenID::Workshop);
  VexaScreenManager::Instance()->UpdateImmediately();
  while (!SceneManagerGarage::Instance()->CarIsLoaded()) game.RunFrame();
  for (int i = 0; i < 30; ++i) game.RunFrame();  // until its cover has faded

  CompareWithBareFrame(state, bound, [] { Frame::Run(1.0 / 60); });
  VexaScreenManager::Instance()->PopScreen();
  game.RunFrame();
}

void GarageFrame(benchmark::State& state) {
  RunWorkshop(state, "low", 1.6);
}
void GarageFrameHigh(benchmark::State& state) {
  RunWorkshop(state, "high", 5);
}

BENCHMARK(GarageFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(120);
BENCHMARK(GarageFrameHigh)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(20);

}  // namespace
