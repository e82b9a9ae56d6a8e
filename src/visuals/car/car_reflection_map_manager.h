// The surroundings that cars mirror, by place.
//
// STAND-IN: it loads and unloads nothing.
#pragma once

class CarReflectionMapManager {
 public:
  static void LoadCubemap(const char* /*place*/) {}
  static void UnloadCubemap(const char* /*place*/) {}
};
