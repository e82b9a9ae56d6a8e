/*
 * Installs a set of lightmaps, then gives each mesh its stored map number and place. Meshes and
 * stores are matched by order alone, so adding or moving a mesh in the hierarchy shifts the
 * entries of those after it.
 */
#include "visuals/spare/lightmap_switcher.h"

#include <algorithm>

#include "engine/draw/mesh_renderer.h"

COMPONENT(LightmapSwitcher)

void LightmapSwitcher::SwitchLightmapsToThisSet() {
  std::vector<Asset<Texture>> maps;
  // With three scene maps and a set of two not yet among them, first is 3 and a stored 1 becomes
  // map 4. When the set replaces the scene's maps, the list starts empty and first is 0.
  if (appendToSceneMaps) maps = Lightmaps::All();
  // The set is added only once.
  const int first = static_cast<int>(std::ranges::search(maps, farMaps).begin() - maps.begin());
  if (first == std::ssize(maps)) maps.insert(maps.end(), farMaps.begin(), farMaps.end());
  Lightmaps::Set(std::move(maps));

  const std::vector<MeshRenderer*> meshes = GetRelevantRenderers();
  for (size_t i = 0; i < std::min({meshes.size(), indexStore.size(), tilingStore.size()}); ++i) {
    meshes[i]->Lightmap = indexStore[i] < 0 ? -1 : first + indexStore[i];
    meshes[i]->LightmapPlace = tilingStore[i];
  }
}

void LightmapSwitcher::UpdateRenderers() {
  for (const MeshRenderer* mesh : GetRelevantRenderers()) {
    indexStore.push_back(mesh->Lightmap);
    tilingStore.push_back(mesh->LightmapPlace);
  }
}

std::vector<MeshRenderer*> LightmapSwitcher::GetRelevantRenderers() const {
  return (Owner()->Parent() ? Owner()->Parent() : Owner())->GetAllBelow<MeshRenderer>(true);
}

// Other sets keep their numbers.
void LightmapSwitcher::OnDestroy() {
  if (!appendToSceneMaps) return;
  std::vector<Asset<Texture>> maps = Lightmaps::All();
  // The entries are emptied and not erased, as erasing would shift the numbers after them. If the
  // set isn't in the list, the range is empty and nothing changes.
  std::ranges::fill(std::ranges::search(maps, farMaps), nullptr);
  Lightmaps::Set(std::move(maps));
}
