// Keeps the city and the parents of the map's panels while the frontend is open, so that the map opens at once.
#pragma once

#include "engine/object/scene_object.h"

class MeshRenderer;
struct Colour;

class MapScreenCache {
 public:
  static constexpr int MapPanes = 6;  // the online one, which is panel -1, and the tiers

  static void Load();
  static void Unload();

  // ---- Null while it isn't loaded
  static Ref<SceneObject> Map();
  static Ref<SceneObject> MapMeshContainer();
  static Ref<MeshRenderer> MapMeshFilter();            // the ground; what stands on it is below its object
  static Ref<SceneObject> GetMapTransform(int panel);  // at the panel's upper left corner

  static void SetMapPositions();
  static void OnEnterMap(float paneWidth);  // shows which tiers are locked
  static void SetupMesh(float offset, const Colour& tint);
};
