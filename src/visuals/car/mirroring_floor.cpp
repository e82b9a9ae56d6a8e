/*
 * Shows a car's mirrored copy while at least one floor is active. Floors count themselves in and
 * out, and each copy reads that count in its late frame, then follows the car's texture.
 */
#include "visuals/car/mirroring_floor.h"

#include "engine/draw/mesh_renderer.h"

COMPONENT(MirroringFloor)
COMPONENT(MirroredInFloor)

namespace {
int gFloors = 0;  // that are active
}

bool MirroringFloor::IsThere() {
  return gFloors > 0;
}

void MirroringFloor::OnEnable() {
  ++gFloors;
}

void MirroringFloor::OnDisable() {
  --gFloors;
}

void MirroredInFloor::OnCreate() {
  mImage = Owner()->Get<MeshRenderer>();
  if (const SceneObject* like = Owner()->Parent() ? Owner()->Parent()->FindBelow(PaintedLike) : nullptr)
    mCar = like->Get<MeshRenderer>();
}

void MirroredInFloor::OnLateFrame() {
  if (!mImage) return;
  mImage->SetShown(MirroringFloor::IsThere());
  if (!mImage->IsShown() || !mCar || !mCar->SharedMaterial()) return;
  const Asset<Texture> paint = mCar->SharedMaterial()->MainTexture();
  // The textures are compared first, so OwnMaterial is asked for only when the paint differs.
  if (mImage->SharedMaterial() && mImage->SharedMaterial()->MainTexture() != paint)
    mImage->OwnMaterial()->SetMainTexture(paint);
}
