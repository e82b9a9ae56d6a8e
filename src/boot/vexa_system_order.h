// Starts and stops the systems that load the game's data, and the managers that work with it, as systems.h has
// them. They start at the end of the boot, and anew when the player, the data or the language has changed.
#pragma once

#include "handover/game_systems.h"

class VexaSystemOrder {
 public:
  static void StartUpGameSystems();
  static void ShutDownGameSystems(KickbackReason reason);

  static bool CanGoIntoGame() {
    return !BeenTriggered || GameSystems::SystemsReady;
  }  // false while they are starting
  static int CountAsynchSystemsNotReady();

  static inline bool BeenTriggered = false;          // they are starting
  static inline KickbackReason reasonForShutdown{};  // of the last time: why it all began anew

 private:
  static void CompleteGameSystemStartup();
  friend class VexaInitialisation;
};
