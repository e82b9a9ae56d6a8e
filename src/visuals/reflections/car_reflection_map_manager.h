// The surroundings that cars mirror, by place. Nothing is counted: one load serves everybody, and after one
// unload it stays only with the materials that still have it.
#pragma once

#include <string>

#include "engine/draw/pictures/cubemap.h"

ENUM(ReflectionTexType, Showroom, Workshop, RaceDowntown, RaceMultiplayer, WorkshopMulti)

class CarReflectionMapManager {
 public:
  static std::string GetCubemapName(ReflectionTexType type);
  static bool LoadCubemap(ReflectionTexType type) { return static_cast<bool>(GetLoadedCubemap(type)); }
  static Asset<Cubemap> GetLoadedCubemap(ReflectionTexType type);  // loads it when need be
  static void UnloadCubemap(ReflectionTexType type);

  // The lamps that pass overhead in a race; other places have none.
  static bool LoadScrollTex(ReflectionTexType type) { return static_cast<bool>(GetLoadedScrollTex(type)); }
  static Asset<Texture> GetLoadedScrollTex(ReflectionTexType type);
  static void UnloadScrollTex(ReflectionTexType type);
};
