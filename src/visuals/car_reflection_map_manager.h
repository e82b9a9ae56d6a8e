// The surroundings that cars mirror, by place.
#pragma once

class CarReflectionMapManager {
 public:
  static void LoadCubemap(const char* /*place*/) {}
  static void UnloadCubemap(const char* /*place*/) {}
};
