#include "race_scene/strip/race_warm_up.h"

#include <malloc.h>

#include <algorithm>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/world.h"
#include "race_scene/race_controller.h"
#include "visuals/effects/tyre_smoke_manager.h"

COMPONENT(RaceWarmUp)

namespace {

void DrawAtNoSize(const Material& material, const Mesh* mesh) {
  static const std::vector<QuadVertex> kNoQuad(4);
  for (int pass = 0; pass < material.GetShader()->PassCount(); ++pass) {
    if (mesh)
      Draw::Now(*mesh, Matrix4(0), material, pass);
    else
      Draw::Now(kNoQuad, material, pass);
  }
}

}  // namespace

void RaceWarmUp::OnDraw(Camera& camera) {
  const Ref race = RaceController::Instance();
  if (&camera != Camera::Main() || !race || race->Machine().StateBefore(RaceStateEnum::enter)) return;
  if (Draw::IsRunning() && Draw::IsWatched()) camera.AfterDraw.Add(this, &RaceWarmUp::DrawEverything);
  malloc_trim(0);  // what the frontend and the loading have left goes back to the system
  SetEnabled(false);
}

void RaceWarmUp::DrawEverything(Camera& camera) {
  camera.AfterDraw.Remove(this, &RaceWarmUp::DrawEverything);
  std::vector<const Material*> ofQuads;  // hundreds of pieces share a few
  for (const Renderer* renderer : World::FindAll<Renderer>(true)) {
    const auto* solid = dynamic_cast<const MeshRenderer*>(renderer);
    for (const Asset<Material>& material : renderer->Materials) {
      if (!material) continue;
      if (solid && solid->Shape) DrawAtNoSize(*material, solid->Shape.Get());
      if (!solid && !std::ranges::count(ofQuads, material.Get())) ofQuads.push_back(material.Get());
    }
  }
  if (const Ref smoke = TyreSmokeManager::Instance(); smoke->Initialised)
    ofQuads.push_back(smoke->SmokeRenderMaterial.Get());
  for (const Material* material : ofQuads) DrawAtNoSize(*material, nullptr);
}
