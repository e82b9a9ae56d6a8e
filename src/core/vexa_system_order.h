// Starts and stops the systems that load the game's data, and the managers that work with it. They start with
// the boot, and anew when the player, the data or the language has changed.
#pragma once

#include "assets/asset_system_manager.h"

class VexaSystemOrder {
 public:
  static void StartUpGameSystems();
  static void ShutDownGameSystems(AssetSystemManager::Reason reason);

  static bool SystemsReady() { return systemsReady; }
  static bool CanGoIntoGame() { return !BeenTriggered || systemsReady; }  // false while they are starting
  static int CountAsynchSystemsNotReady();

  static inline bool systemsReady = false;   // from the end of a start until they are shut down
  static inline bool BeenTriggered = false;  // they are starting
  static inline AssetSystemManager::Reason reasonForShutdown{};  // of the last time: why it all began anew

 private:
  static void CompleteGameSystemStartup();
  friend class VexaInitialisation;
};
