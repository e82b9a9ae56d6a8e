// Brings newer game data while the game runs, and installs it at the next start of the game systems.
#pragma once

#include "engine/object/component.h"

class AssetBackgroundDownloader : public Component {
 public:
  void OnStartup() {}
  void StopAndClearQueue() {}

  METHODS(Component, OnStartup, StopAndClearQueue)
};
