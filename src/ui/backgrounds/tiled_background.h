// A pattern behind a whole screen, in one or two columns.
#pragma once

#include "engine/draw/shading/material.h"
#include "engine/object/component.h"

class ListItem;
class Sprite;

class TiledBackground : public Component {
 public:
  // Without a material it keeps the one that it has. `splitFromRight` is the width of the right column.
  void Show(const Asset<Material>& material, bool twoColumns, float splitFromRight,
            const Asset<Material>& materialRight);
  void Hide();
  void StartFadeOut(float seconds);  // also while the game is paused; only while it is shown
  void EndFade();
  void SetOpacity(float opacity);
  void SetTextureOffset(ListItem* item);  // the pattern moves with this item of a list

 private:
  void OnCreate() override;
  void LayOut();
  Routine FadeOut(float seconds);

  Ref<Sprite> BackgroundRightColumn;

  Ref<Sprite> mSprite;
  Asset<Material> mMaterial, mMaterialRight;  // as they were given
  bool mTwoColumns = false;
  float mSplit = 0;
  Vector2 mStart{0};  // in pixels of the pattern

  FIELDS(Component, BackgroundRightColumn)
};
