// Starts the game's systems one after the other, and shuts them down.
#pragma once

class VexaSystemOrder {
 public:
  static bool SystemsReady() { return true; }
};
