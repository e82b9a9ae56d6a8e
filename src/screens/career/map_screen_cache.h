// Keeps the career map loaded while the frontend is open.
#pragma once

class SceneObject;

class MapScreenCache {
 public:
  static SceneObject* Map() { return nullptr; }
  static void Load() {}
  static void Unload() {}
};
