/*
 * Ties the mirrored copies of cars to the presence of a wet road. Active roads keep a shared
 * count, and each copy checks it late in the frame before it takes over the car's texture.
 */
#include "visuals/car/wet_road.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(WetRoad)
COMPONENT(MirroredInRoad)

namespace {
// A count rather than a flag, so one road may go while another stays.
int gRoads = 0;  // that are active
}

bool WetRoad::IsThere() {
  return gRoads > 0;
}

void WetRoad::OnEnable() {
  ++gRoads;
}

void WetRoad::OnDisable() {
  --gRoads;
}

void MirroredInRoad::OnCreate() {
  mImage = Owner()->Get<MeshRenderer>();
  if (const SceneObject* like = Owner()->Parent() ? Owner()->Parent()->FindBelow(PaintedLike) : nullptr)
    mCar = like->Get<MeshRenderer>();
}

void MirroredInRoad::OnLateFrame() {
  if (!mImage) return;
  mImage->SetShown(WetRoad::IsThere());
  if (!mImage->IsShown() || !mCar || !mCar->SharedMaterial()) return;
  const Asset<Texture> paint = mCar->SharedMaterial()->MainTexture();
  if (mImage->SharedMaterial() && mImage->SharedMaterial()->MainTexture() != paint)
    mImage->OwnMaterial()->SetMainTexture(paint);
}
