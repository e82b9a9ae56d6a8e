// Frames of the running game in the workshop, at 1280 x 720 in the profile for software drawing, beside a bare frame.
#include <benchmark/benchmark.h>

#include "bare_frame.h"
#include "engine/object/frame.h"
#include "game.h"
#include "platform/device_quality_database.h"
#include "screens/garage/background_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "window.h"

namespace {

void GarageFrame(benchmark::State& state) {
  App& game = Game();
  DeviceQualityDatabase::Instance().SetDeviceQualityFromProfileName("low");
  PopUpManager::Instance()->KillPopUp();
  BackgroundManager::Instance()->UnloadGarage();  // that of another profile
  VexaScreenManager::Instance()->PushScreen(ScreenID::Workshop);
  VexaScreenManager::Instance()->UpdateImmediately();
  while (!SceneManagerGarage::Instance()->CarIsLoaded()) game.RunFrame();
  for (int i = 0; i < 30; ++i) game.RunFrame();  // until its cover has faded

  CompareWithBareFrame(state, 1.6, [] { Frame::Run(1.0 / 60); });
  VexaScreenManager::Instance()->PopScreen();
  game.RunFrame();
}

BENCHMARK(GarageFrame)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(120);

}  // namespace
