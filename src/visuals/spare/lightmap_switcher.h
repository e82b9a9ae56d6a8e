// Each time it is switched on, the meshes beside and below it get this set of baked light.
// Would be used by a scene with two sets of baked light.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class MeshRenderer;

class LightmapSwitcher : public Component {
 public:
  void SwitchLightmapsToThisSet();
  void UpdateRenderers();  // adds what the meshes have now to the stores
  std::vector<MeshRenderer*> GetRelevantRenderers() const;

  bool appendToSceneMaps = false;  // or else they replace the scene's
  std::vector<Asset<Texture>> farMaps;
  // For each mesh in its order: which of the maps, or -1, and its place there.
  std::vector<int> indexStore;
  std::vector<Vector4> tilingStore;

 private:
  void OnEnable() override { SwitchLightmapsToThisSet(); }
  void OnDestroy() override;

  FIELDS(Component, appendToSceneMaps, farMaps, indexStore, tilingStore)
};
