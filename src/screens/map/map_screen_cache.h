// Keeps the career map loaded while the frontend is open.
//
// STAND-IN: there is no map to load.
#pragma once

class SceneObject;

class MapScreenCache {
 public:
  static SceneObject* Map() { return nullptr; }
  static void Load() {}
  static void Unload() {}
};
