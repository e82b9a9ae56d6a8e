// What stands behind the screens of the frontend: the garage, the showroom, or a plain background.
#pragma once

#include "engine/base/reflect.h"

ENUM(BackgroundType, None, Garage, Showroom, Gradient, Smoke, ColourGradient, Monitors__UNUSED__, Black,
     Tiled, TiledTwoColumn)

class BackgroundManager {
 public:
  static BackgroundManager* Instance() {
    static BackgroundManager manager;
    return &manager;
  }
  void ShowBackground(BackgroundType /*type*/, bool /*force*/) {}
  void Load() {}  // the garage, hidden until a screen asks for it
  void UnloadAll() {}
  void UnloadGarage() {}
};
