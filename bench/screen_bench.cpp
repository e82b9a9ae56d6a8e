// The change from one screen to another in the running game, its drawing left out: it must fit into a frame,
// which lasts 16 ms. With everything read anew, as when the screen comes for the first time, and without.
#include <benchmark/benchmark.h>

#include "engine/object/asset.h"
#include "game.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

void ChangeScreen(benchmark::State& state) {
  App& app = Game();
  for (auto _ : state) {
    state.PauseTiming();
    PopUpManager::Instance()->KillPopUp();
    const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
    screens->PushScreen(ScreenID::Dummy);
    app.RunFrame();
    if (state.range(0)) Assets::ForgetAll();
    state.ResumeTiming();
    screens->PushScreen(ScreenID::Home);
    screens->UpdateImmediately();
  }
}
BENCHMARK(ChangeScreen)->ArgName("first time")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond)->Iterations(50);

}  // namespace
