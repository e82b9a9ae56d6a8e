// What stands behind the screens of the frontend: the garage, the showroom, or a plain background.
//
// STAND-IN: it shows, loads and unloads nothing.
#pragma once

#include "engine/object/object.h"
#include "ui/backgrounds/background_type.h"

class BackgroundManager : public PlainObject {
 public:
  static Ref<BackgroundManager> Instance() {
    static BackgroundManager manager;
    return &manager;
  }
  void ShowBackground(BackgroundType /*type*/, bool /*force*/) {}
  void Load() {}  // the garage, hidden until a screen asks for it
  void UnloadAll() {}
  void UnloadGarage() {}
};
