// Draws a mesh at its object's place, each part with its material; the last material serves the parts beyond.
#pragma once

#include <string_view>

#include "engine/draw/mesh.h"
#include "engine/draw/renderer.h"

// Textures that hold the light of a scene. Renderers name theirs by number.
namespace Lightmaps {
const std::vector<Asset<Texture>>& All();
void Set(std::vector<Asset<Texture>> maps);
}  // namespace Lightmaps

class MeshRenderer final : public Renderer {
 public:
  // A mesh that belongs to this renderer alone, made the first time: to be rewritten as often as needed.
  Mesh* OwnMesh();
  Bounds LocalBounds() const override;

  Asset<Mesh> Shape;
  Colour Tint = Colours::White;       // shaders read it as ObjectTint
  int Lightmap = -1;                  // its number among the scene's lightmaps; -1 for none
  Vector4 LightmapPlace{1, 1, 0, 0};  // Uv2 become uv * (x, y) + (z, w)

 private:
  void Refresh() override;
  void Submit(DrawList& list) override;

  std::weak_ptr<Resource> mOwnMesh;
  uint32_t mKnownVersion = 0;

  FIELDS(Renderer, Shape, Tint, Lightmap, LightmapPlace)
};

// Makes one object of many: their meshes in one part with one material, where they stood. The old ones are
// destroyed.
SceneObject* CombineMeshes(const std::vector<SceneObject*>& objects, Asset<Material> material,
                           std::string_view layer, SceneObject* parent);
