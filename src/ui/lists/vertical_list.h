// A column of rows that scrolls in a window: it follows a finger, is thrown by a flick, and springs back from
// beyond its ends. Arrows and the wheel move it by some rows.
#pragma once

#include "engine/draw/shading/material.h"
#include "ui/input/generic_touch.h"
#include "ui/lists/base_list.h"

class Sprite;

class VerticalList final : public BaseList {
 public:
  float TopY = 2, BottomY = -2;  // of the window
  float DividerHeight = 0.03f;   // the gap between two rows
  float BlankSpaceBelow = 0;
  bool DisableButtonsOnDrag = false;
  bool AlwayShowScrollBar = true;           // not only while it moves; never with nothing to scroll
  OptionalRef<Sprite> BottomFade, TopFade;  // seen while there is more beyond that edge

  void SetXLimits(float leftX, float rightX) { mLeftX = leftX, mRightX = rightX; }  // after its activation
  float Offset() const { return mOffset; }  // 0 shows the first row at the top
  void SetOffset(float offset);
  float TotalHeightOfAllItems() const;
  float getHeightOfItemAtIndex(int index) const;

  Vector2 Size() const override { return {mRightX - mLeftX, TopY - BottomY}; }
  ListItem* SelectedItem() const override { return nullptr; }
  void AddItem(ListItem* item) override;
  void RemoveItem(ListItem* item) override;
  void Clear() override;
  void MarkAllItemsAdded() override;
  void OnActivate() override;
  void OnDeactivate() override;

 private:
  void OnFrame() override;
  void OnFixedStep() override;
  void OnClickItem(ListItem* item) override;
  void ChooseNext(int direction) override;
  void FitToScreen() override {}

  void DragStarted(GenericTouch touch);
  void DragUpdated(GenericTouch touch);
  void DragCompleted(GenericTouch touch);
  void Flicked(GenericTouch touch);
  void StopListening();
  void SetTarget(float offset) { mTarget = Clamp(offset, 0.0f, mLastOffset); }
  float WithinReach(float offset) const { return Clamp(offset, -mOverscroll, mLastOffset + mOverscroll); }

  void LayOut();
  void AddDivider();
  void UpdateScrollbar();
  void UpdateFades();

  Ref<Sprite> ScrollTop, ScrollMid, ScrollBot;
  Asset<Texture> DividerTexture;
  Asset<Material> GUIMaterial;  // of the dividers

  std::vector<Ref<SceneObject>> mDividers;
  float mLeftX = -1, mRightX = 1;
  float mOffset = 0, mTarget = 0, mVelocity = 0;
  float mLastOffset = 0, mOverscroll = 0;  // both 0 until all items are added
  float mScrollbarSeenFor = 0;             // seconds until it has faded
  bool mIsDragging = false;

  FIELDS(BaseList, TopY, BottomY, DividerHeight, BlankSpaceBelow, DisableButtonsOnDrag, AlwayShowScrollBar,
         BottomFade, TopFade, ScrollTop, ScrollMid, ScrollBot, DividerTexture, GUIMaterial)
};
