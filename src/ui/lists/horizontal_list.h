// A carousel: one item stands in the middle, the row follows a finger item by item, steps on a flick, and springs into
// place. With enough items it goes round.
#pragma once

#include "ui/input/generic_touch.h"
#include "ui/lists/base_list.h"

class HorizontalList final : public BaseList {
 public:
  Event<ListItem*>
      OnSelectionChangeEvent;        // the new selected item, possibly none; also when it stays the same
  Event<ListItem*> OnItemMoveEvent;  // the first item, whenever the row moves

  int SelectedIndex() const { return mSelectedIndex; }
  void SetSelectedIndex(int index);  // goes round, or stops at the ends
  ListItem* SelectedItem() const override;
  bool IsBeingDragged() const { return mIsDragging; }
  bool IsMoving() const { return mIsMoving; }  // from the start of a drag until the row has settled
  bool ListenForGestures() const { return mListenForGestures; }
  void SetListenForGestures(bool listen) { mListenForGestures = listen; }
  bool AcceptsInput() const override;
  void SetCarouselMovementEnabled(bool enabled);
  void TriggerSelectionChangeEvent(ListItem* item) { OnSelectionChangeEvent(item); }
  void TriggerOnItemPressedEvent(ListItem* item) { OnItemPressedEvent(item); }

  // ---- Geometry, in UI units
  int NumIconsOnSideOfSelectedItem() const;
  int NumIconsOnScreen() const { return 2 * NumIconsOnSideOfSelectedItem() + 1; }
  int IndexOfCentralItem() const { return NumIconsOnSideOfSelectedItem(); }
  float GapOnSideFromCrushingTheWidthOfTheItems() const;
  bool ShouldApplyCarouselBehaviour() const;
  float TargetWorldPositionX(int index) const;
  static float TargetWorldPositionY(const ListItem& item, float x);
  static float TargetScale(const ListItem& item, float x);
  static float TouchUnitsToWorldUnits(float pixels);

  void Clear() override;
  void MarkAllItemsAdded() override;
  void OnActivate() override;
  void OnDeactivate() override;

  bool ForceCarouselOff = false;  // never goes round
  bool DragEnabled = true;

 private:
  void OnStart() override;
  void OnFixedStep() override;
  void OnLateFrame() override { LayOut(); }
  void ChooseNext(int direction) override;
  void OnClickItem(ListItem* item) override;

  bool AcceptsGestureAt(const GenericTouch& touch) const;
  void DragStarted(GenericTouch touch);
  void DragUpdated(GenericTouch touch);
  void DragCompleted(GenericTouch touch);
  void Flicked(GenericTouch touch);
  void FollowDrag(const GenericTouch& touch);
  void SpringFromWhereItIs();
  void StepSpring();
  void LayOut();
  float ClosenessToCentre(int index) const;

  bool mListenForGestures = true, mMovementEnabled = false, mTapEnabled = true;
  bool mIsDragging = false, mIsMoving = false;
  int mSelectedIndex = 0;
  float mDragFlickTimer = 0;         // while it runs, a flick belongs to the drag that has stepped already
  float mVelocity = 0;               // of the spring
  float mSpringyPosition = 0;        // of the selected item, from its place
  float mFormerSpringyPosition = 0;  // a step ago
  double mStepTime = 0;
  float mDragFraction = 0;      // how far the finger is towards the next item, in items
  bool mSteppedByDrag = false;  // the selection has moved on, but the finger is not a whole item further yet

  FIELDS(BaseList, ForceCarouselOff, DragEnabled)
};
