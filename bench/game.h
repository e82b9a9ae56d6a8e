// The running game, for benchmarks that need it.
#pragma once

#include "engine/app/app.h"
#include "engine/object/scenes.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// The game, once for all runs, at its home screen.
inline App& Game() {
  static App* game = [] {
    auto* app = new App({.Headless = true});
    Scenes::Open("Start");
    const auto isHome = [] {
      const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
      return screens && screens->CurrentScreen() == ScreenID::Home;
    };
    while (!isHome()) app->RunFrame();
    return app;
  }();
  return *game;
}
