/*
 * Hands a mesh to the draw list part by part, and merges many objects' meshes into one. Refresh
 * compares version numbers to notice a changed or exchanged mesh, and Submit sets the object's
 * values before adding its parts. The scene's lightmaps are one shared list, looked up by number
 * at each Submit.
 */
#include "engine/draw/mesh_renderer.h"

#include "engine/draw/draw_list.h"

COMPONENT(MeshRenderer)

namespace {

std::vector<Asset<Texture>>& CurrentLightmaps() {
  // Never deleted, so no texture is released from here while the program's statics are being
  // destroyed.
  static auto* maps = new std::vector<Asset<Texture>>;
  return *maps;
}

}  // namespace

const std::vector<Asset<Texture>>& Lightmaps::All() {
  return CurrentLightmaps();
}
void Lightmaps::Set(std::vector<Asset<Texture>> maps) {
  CurrentLightmaps() = std::move(maps);
}

Mesh* MeshRenderer::OwnMesh() {
  // A Shape that was assigned from elsewhere is copied before it is handed out, so rewriting it
  // can't alter other users' mesh. The weak pointer doesn't keep a replaced mesh alive.
  if (!Shape || Shape.Shared() != mOwnMesh.lock()) {
    Shape = std::make_shared<Mesh>(Shape ? Shape->Data() : MeshData(), Shape ? Shape->Name() : "");
    mOwnMesh = Shape.Shared();
  }
  return Shape.Get();
}

Bounds MeshRenderer::LocalBounds() const {
  return Shape ? Shape->GetBounds() : Bounds();
}

void MeshRenderer::Refresh() {
  const uint32_t version = Shape ? Shape->Version() : 0;
  if (mKnownVersion == version) return;
  mKnownVersion = version;
  ShapeChanged();
}

void MeshRenderer::Submit(DrawList& list) {
  if (!Shape || Materials.empty()) return;
  ObjectValues object;
  object.World = Owner()->WorldMatrix();
  object.Tint = Tint;
  object.Area = WorldBounds();
  const std::vector<Asset<Texture>>& maps = Lightmaps::All();
  // A number beyond the list counts as no lightmap.
  if (Lightmap >= 0 && static_cast<size_t>(Lightmap) < maps.size())
    object.Lightmap = maps[static_cast<size_t>(Lightmap)].Get();
  object.LightmapPlace = LightmapPlace;
  list.SetObject(object);
  // With 3 parts and 2 materials, the parts use materials 0, 1 and 1; a part whose material is
  // null is skipped.
  for (size_t part = 0; part < Shape->Data().Parts.size(); ++part)
    if (const Asset<Material>& material = Materials[std::min(part, Materials.size() - 1)])
      list.AddMesh(*Shape, part, *material);
}

SceneObject* CombineMeshes(const std::vector<SceneObject*>& objects, Asset<Material> material,
                           std::string_view layer, SceneObject* parent) {
  MeshData data;
  for (SceneObject* object : objects) {
    if (!object) continue;
    const Ref<MeshRenderer> renderer = object->Get<MeshRenderer>();
    // Corners are moved into the world here, before the object goes. Objects without a mesh add
    // nothing but are destroyed too.
    if (renderer && renderer->Shape) data.Add(renderer->Shape->Data(), object->WorldMatrix(), 0);
    object->SetActive(false);
    Destroy(object);
  }
  auto* combined = new SceneObject;
  combined->SetParent(parent);
  combined->SetLayer(Layers::Named(layer));
  auto* renderer = combined->Add<MeshRenderer>();
  renderer->Shape = std::make_shared<Mesh>(std::move(data), "Combined");
  renderer->Materials = {std::move(material)};
  return combined;
}
