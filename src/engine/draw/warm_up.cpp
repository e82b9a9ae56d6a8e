/*
 * Draws meshes and materials where nothing can be seen, so that what a driver puts off until the
 * first draw is done beforehand. LoadWarmedUp loads a template and hands its model's renderers to
 * DrawAtNoSize, which goes through the passes of their materials. Unless drawing is running and
 * watched, nothing happens.
 */
#include "engine/draw/warm_up.h"

#include <set>

#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/template.h"

static bool IsWorthwhile() {
  return Draw::IsRunning() && Draw::IsWatched();
}

static void DrawMesh(const Mesh& mesh, const Material& material) {
  // The zero matrix puts all vertices in one point.
  for (int pass = 0; pass < material.GetShader()->PassCount(); ++pass)
    Draw::NowUnprojected(mesh, Matrix4(0), material, pass);
}

void DrawAtNoSize(const std::vector<Renderer*>& renderers) {
  if (!IsWorthwhile()) return;
  std::set<const Material*> ofQuads;  // hundreds of pieces share a few
  for (const Renderer* renderer : renderers) {
    const auto* solid = dynamic_cast<const MeshRenderer*>(renderer);
    for (const Asset<Material>& material : renderer->Materials) {
      if (!material) continue;
      if (!solid && ofQuads.insert(material.Get()).second) DrawAtNoSize(*material);
      if (solid && solid->Shape) DrawMesh(*solid->Shape, *material);
      if (solid && !solid->Shape && material->MainTexture()) HandOver(*material->MainTexture());
    }
  }
}

void DrawAtNoSize(const Material& ofQuads) {
  if (!IsWorthwhile()) return;
  // Four equal vertices make a quad without area.
  for (int pass = 0; pass < ofQuads.GetShader()->PassCount(); ++pass)
    Draw::Now(std::vector<QuadVertex>(4), ofQuads, pass);
}

void HandOver(const Texture& texture) {
  if (IsWorthwhile()) texture.Handle();
}

Asset<Template> LoadWarmedUp(std::string_view path) {
  // Callers get null, and nothing is loaded, when there is no drawing to warm up for.
  const Asset<Template> loaded = IsWorthwhile() ? Assets::Load<Template>(path) : nullptr;
  if (loaded) DrawAtNoSize(loaded->Model()->GetAllBelow<Renderer>(true));
  return loaded;
}
