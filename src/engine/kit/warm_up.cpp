/*
 * Draws with every corner in one point, so that materials and meshes pass through the driver
 * without covering a pixel. LoadWarmedUp() loads a template and gives its renderers to
 * DrawAtNoSize(), which draws solids with their own meshes and all others with an empty quad. The
 * public functions each ask IsWorthwhile() first and do nothing when it says no.
 */
#include "engine/kit/warm_up.h"

#include <set>

#include "engine/draw/draw.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/template.h"

static bool IsWorthwhile() {
  return Draw::IsRunning() && Draw::IsWatched();
}

static void DrawMesh(const Mesh& mesh, const Material& material) {
  // The zero matrix sends all vertices to the same point. Every pass is drawn, as each may need
  // its own shader.
  for (int pass = 0; pass < material.GetShader()->PassCount(); ++pass)
    Draw::NowUnprojected(mesh, Matrix4(0), material, pass);
}

static void DrawSolid(const MeshRenderer& solid) {
  for (const Asset<Material>& material : solid.Materials) {
    if (material && solid.Shape) DrawMesh(*solid.Shape, *material);
    if (material && material->MainTexture()) HandOver(*material->MainTexture());  // its shape may come later
  }
}

// Sprites and texts find their pictures when they are laid out.
static std::vector<const Material*> LooksOfQuads(Renderer& renderer) {
  // The materials a piece is drawn with come from DrawnWith() and needn't be those in its
  // Materials.
  if (dynamic_cast<UiPiece*>(&renderer)) return DrawList().LooksOf(renderer);
  std::vector<const Material*> looks;
  for (const Asset<Material>& material : renderer.Materials)
    if (material) looks.push_back(material.Get());
  return looks;
}

void DrawAtNoSize(const std::vector<Renderer*>& renderers) {
  if (!IsWorthwhile()) return;
  std::set<const Material*> drawn;  // hundreds of pieces share a few
  for (Renderer* renderer : renderers) {
    // Solids skip the set of drawn materials, because each mesh has to be handed over too, even
    // under a known material.
    if (const auto* solid = dynamic_cast<const MeshRenderer*>(renderer)) {
      DrawSolid(*solid);
      continue;
    }
    for (const Material* look : LooksOfQuads(*renderer))
      if (drawn.insert(look).second) DrawAtNoSize(*look);
  }
}

void DrawAtNoSize(const Material& ofQuads) {
  if (!IsWorthwhile()) return;
  // Four equal corners span no area.
  for (int pass = 0; pass < ofQuads.GetShader()->PassCount(); ++pass)
    Draw::Now(std::vector<QuadVertex>(4), ofQuads, pass);
}

void HandOver(const Texture& texture) {
  // Called for its effect; the handle itself isn't needed.
  if (IsWorthwhile()) texture.Handle();
}

Asset<Template> LoadWarmedUp(std::string_view path) {
  // When nobody watches, nothing is loaded at all, so a caller must accept null and load the
  // template later.
  const Asset<Template> loaded = IsWorthwhile() ? Assets::Load<Template>(path) : nullptr;
  if (loaded) DrawAtNoSize(loaded->Model()->GetAllBelow<Renderer>(true));
  return loaded;
}
