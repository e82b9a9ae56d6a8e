// Starts the game's systems one after the other, and shuts them down.
#pragma once

#include "assets/asset_system_manager.h"

class VexaSystemOrder {
 public:
  static void ShutDownGameSystems(AssetSystemManager::Reason /*reason*/) {}
  static bool SystemsReady() { return true; }
};
