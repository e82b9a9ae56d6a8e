/*
 * Bakes the present look of several UI pieces into one: Make gathers the pieces of all given
 * objects, Take copies their parts in world coordinates, and Update draws those copies again when
 * the tint or the look has changed. The sources are destroyed afterwards, so the copies in mPieces
 * are all that is left to draw from.
 */
#include "engine/kit/combined_pieces.h"

COMPONENT(CombinedPieces)

CombinedPieces* CombinedPieces::Make(const std::vector<SceneObject*>& objects, Asset<Material> material,
                                     std::string_view layer, SceneObject* parent) {
  auto* object = new SceneObject("Combined");
  object->SetLayer(Layers::Named(layer));
  auto* combined = object->Add<CombinedPieces>();
  if (material) combined->SetSharedMaterial(std::move(material));
  std::vector<UiPiece*> pieces;
  for (SceneObject* old : objects)
    if (old) std::ranges::copy(old->GetAll<UiPiece>(), std::back_inserter(pieces));
  const auto depth = [](const UiPiece* piece) { return -piece->Owner()->Position().z; };
  // Larger z goes first: 5 sorts as -5, ahead of -1. Pieces at equal depth keep the order in which
  // they were given.
  std::ranges::stable_sort(pieces, {}, depth);
  for (UiPiece* piece : pieces) combined->Take(*piece);
  for (SceneObject* old : objects) {
    if (!old) continue;
    old->SetActive(false);
    Destroy(old);
  }
  object->SetParent(parent);
  return combined;
}

void CombinedPieces::Take(UiPiece& piece) {
  // Brings mParts up to date before they are copied.
  piece.Refresh();
  const Matrix4& world = piece.Owner()->WorldMatrix();
  for (const Part& part : piece.mParts) {
    Part& taken = mPieces.emplace_back(part);
    for (QuadVertex& corner : taken.Corners) {
      corner.Position = Vector3(world * Vector4(corner.Position, 1));
      if (mBounds == Bounds()) mBounds = {corner.Position, corner.Position};
      mBounds.Include(corner.Position);
    }
  }
}

void CombinedPieces::Update() {
  if (mTint == Tint && mLook == LookVersion()) return;
  mTint = Tint;
  mLook = LookVersion();
  StartQuads();
  for (const Part& part : mPieces) AddCorners(part.Page, part.Corners, Tint);
}
