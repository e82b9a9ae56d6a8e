// Many sprites and texts made into one thing, to be tinted, moved and hidden as a whole.
#pragma once

#include "engine/kit/ui_piece.h"

class CombinedPieces : public UiPiece {
 public:
  // Takes over what the pieces on these objects look like at this moment, in their places; the objects go.
  // The new one lies under the parent, on the layer of this name, and its space is the world's. Missing
  // objects are passed over.
  static CombinedPieces* Make(const std::vector<SceneObject*>& objects, Asset<Material> material,
                              std::string_view layer, SceneObject* parent);

  Vector2 GetSize() const override { return Vector2(mBounds.Size()); }
  Bounds LocalBounds() const override { return mBounds; }

 private:
  void Take(UiPiece& piece);
  void Update() override;

  std::vector<Part> mPieces;
  Bounds mBounds;
  Colour mTint;
  uint64_t mLook = 0;

  FIELDS(UiPiece)
};
