/*
 * Scrolling rests on two numbers: mOffset, where the rows are, and mTarget, where they should come
 * to rest. A drag sets both, while keys, the wheel and throws move the target alone, and the fixed
 * step pulls the offset after it like a damped spring. The target stays between 0 and mLastOffset,
 * but the offset may pass an end by mOverscroll. Both limits come from MarkAllItemsAdded, so the
 * rows must be added before it is called. Each frame places rows, dividers, scrollbar and fades
 * from the offset.
 */
#include "ui/lists/vertical_list.h"

#include "engine/base/text.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/desk_keys.h"
#include "ui/input/gesture_event_system.h"
#include "ui/lists/list_item.h"

COMPONENT(VerticalList)

namespace {

constexpr float kRowStiffness = 9000, kRowDamping = 1000, kRowMass = 50;
constexpr float kEndDragRatio = 0.4f;  // beyond an end it follows by this much, and this far into the window
constexpr float kScrollbarWait = 0.6f, kScrollbarFade = 1.5f, kScrollbarIndent = 0.05f;

}  // namespace

// ---- Its rows

float VerticalList::getHeightOfItemAtIndex(int index) const {
  return GetItem(index)->ListItemHeight;
}

float VerticalList::TotalHeightOfAllItems() const {
  float height = DividerHeight * static_cast<float>(NumItems() - 1) + BlankSpaceBelow;
  for (const ListItem* item : items) height += item->ListItemHeight;
  return height;
}

void VerticalList::AddItem(ListItem* item) {
  BaseList::AddItem(item);
  item->Owner()->SetLocalPosition(0, 0, 0);
  // The first row brings no divider, as divider i goes below row i and the last row needs none.
  if (NumItems() >= 2 && DividerHeight != 0 && DividerTexture) AddDivider();
}

void VerticalList::AddDivider() {
  auto* object = new SceneObject(Format("Divider {0}", NumItems()), Owner());
  object->SetLayerOfAll("GUI");
  Sprite* line = object->Add<Sprite>();
  if (GUIMaterial) line->Materials = {GUIMaterial};
  line->Picture = DividerTexture;
  line->SetSize(Size().x, DividerHeight);
  mDividers.emplace_back(object);
}

void VerticalList::RemoveItem(ListItem* item) {
  // Any divider will do, since LayOut places them anew by index.
  if (!mDividers.empty()) {
    Destroy(mDividers.front());
    mDividers.erase(mDividers.begin());
  }
  BaseList::RemoveItem(item);
}

void VerticalList::Clear() {
  BaseList::Clear();
  mIsDragging = false;
  mOffset = mTarget = mVelocity = 0;
}

void VerticalList::MarkAllItemsAdded() {
  // Rows 5 high in a window of 4 give a last offset of 1 and an overscroll of 1.6; rows that fit
  // give 0, so the target can't leave the top.
  mLastOffset = std::max(0.0f, TotalHeightOfAllItems() - Size().y);
  mOverscroll = kEndDragRatio * Size().y;
  mScrollbarSeenFor = 0;
  BaseList::MarkAllItemsAdded();
  LayOut();
}

void VerticalList::OnClickItem(ListItem* item) {
  if (AcceptsInput() && !mIsDragging) OnItemPressedEvent(item);
}

// ---- With its screen

void VerticalList::OnActivate() {
  SetXLimits(-GUICamera::ScreenWorldWidth() / 2, GUICamera::ScreenWorldWidth() / 2);
  BaseList::OnActivate();
  mOffset = mTarget = mVelocity = mLastOffset = mOverscroll = 0;
  mIsDragging = false;
  Owner()->SetLocalPosition(0, 0, 0);
  // Removed first, so that a second activation in a row doesn't have each gesture handled twice.
  StopListening();
  const Ref gestures = GestureEventSystem::Instance();
  gestures->Drag.Add(this, &VerticalList::DragStarted);
  gestures->DragUpdate.Add(this, &VerticalList::DragUpdated);
  gestures->DragComplete.Add(this, &VerticalList::DragCompleted);
  gestures->Flick.Add(this, &VerticalList::Flicked);
}

void VerticalList::OnDeactivate() {
  Clear();
  StopListening();
  BaseList::OnDeactivate();
}

void VerticalList::StopListening() {
  const Ref gestures = GestureEventSystem::Instance();
  gestures->Drag.Remove(this, &VerticalList::DragStarted);
  gestures->DragUpdate.Remove(this, &VerticalList::DragUpdated);
  gestures->DragComplete.Remove(this, &VerticalList::DragCompleted);
  gestures->Flick.Remove(this, &VerticalList::Flicked);
}

// ---- Scrolling

void VerticalList::SetOffset(float offset) {
  mVelocity = 0;
  mOffset = WithinReach(offset);
  // The target is held tighter than the offset: past an end the two differ, and that difference
  // brings the list back once the finger is off.
  SetTarget(mOffset);
}

void VerticalList::ChooseNext(int direction) {
  constexpr float kPartOfWindow = 0.25f;
  // Counted from the target, so quick presses add up while the list still moves.
  SetTarget(mTarget + static_cast<float>(direction) * kPartOfWindow * Size().y);
  mScrollbarSeenFor = kScrollbarWait + kScrollbarFade;
}

void VerticalList::DragStarted(GenericTouch touch) {
  if (!AcceptsInput() || !Contains(touch.Position)) return;
  if (DisableButtonsOnDrag) DisableAllItems();
  mIsDragging = true;
}

void VerticalList::DragUpdated(GenericTouch touch) {
  if (!mIsDragging) return;
  const bool isBeyondAnEnd = mOffset < 0 || mOffset > TotalHeightOfAllItems() - Size().y;
  // Past an end, a drag worth 0.1 moves the rows by 0.04.
  SetOffset(mOffset + (isBeyondAnEnd ? kEndDragRatio : 1) * touch.DeltaPosition.y / kPixelsPerUnit);
}

void VerticalList::Flicked(GenericTouch touch) {
  // Has an effect only before DragCompleted clears mIsDragging; the throw there, a third as
  // strong, then comes on top.
  if (mIsDragging && AcceptsInput() && Contains(touch.Position))
    SetTarget(mTarget + touch.AverageEndingVelocity().y * Time::FixedDelta() * 0.12f);
}

void VerticalList::DragCompleted(GenericTouch touch) {
  if (!std::exchange(mIsDragging, false)) return;
  SetTarget(mTarget + touch.AverageEndingVelocity().y * Time::FixedDelta() * 0.04f);
  if (DisableButtonsOnDrag) AdjustToBe(CurrentState());
}

void VerticalList::OnFixedStep() {
  if (mIsDragging || mOffset == mTarget) return;
  const float step = Time::FixedDelta();
  // From rest and 1 away from the target, the list gains 9000 / 50 = 180 units a second per
  // second; the damping takes off 20 for each unit per second of speed.
  mVelocity += step * ((mOffset - mTarget) * -kRowStiffness + mVelocity * -kRowDamping) / kRowMass;
  mOffset = WithinReach(mOffset + step * mVelocity);
  // Snapping makes the two equal, which is what lets the test above stop the motion.
  if (std::abs(mOffset - mTarget) < 0.01f) mOffset = mTarget;
}

void VerticalList::OnFrame() {
  if (FollowsKeys && AcceptsInput() && mLastOffset > 0) {
    if (const float wheel = DeskKeys::TakeWheel(); wheel != 0) ChooseNext(wheel > 0 ? -1 : 1);
    if (const int upwards = DeskKeys::TakeUpwards()) ChooseNext(-upwards);
  }
  LayOut();
}

// ---- What is seen

void VerticalList::LayOut() {
  UpdateScrollbar();
  UpdateFades();
  // A growing offset lifts the rows. In a window 4 high at offset 0, a first row of 0.2 is centred
  // at 1.9, its divider of 0.03 at 1.785, and the next row starts at 1.77.
  float top = Size().y / 2 + mOffset;
  for (size_t i = 0; i < items.size(); ++i) {
    SceneObject* row = items[i]->Owner();
    const float height = items[i]->ListItemHeight;
    row->SetLocalPosition(row->LocalPosition().x, top - height / 2, 0);
    if (i < mDividers.size()) mDividers[i]->SetLocalPosition(0, top - height - DividerHeight / 2, 0);
    top -= height + DividerHeight;
  }
}

// The pieces hang from their upper edges.
void VerticalList::UpdateScrollbar() {
  if (!ScrollTop || !ScrollMid || !ScrollBot) return;
  // A drag keeps it at 2.1 seconds; the alpha stays 1 down to 1.5 and is half at 0.75.
  mScrollbarSeenFor = mIsDragging ? kScrollbarWait + kScrollbarFade : mScrollbarSeenFor - Time::Delta();
  const bool canScroll = mLastOffset > 0;
  const float alpha = !canScroll ? 0 : AlwayShowScrollBar ? 1 : Clamp01(mScrollbarSeenFor / kScrollbarFade);

  const float window = Size().y;
  // A window of 4 with an mLastOffset of 4 shows half of its rows, so the bar is 2 long; at the
  // last offset it ends at the window's lower edge.
  const float length = window * window / (window + mLastOffset);
  const float share = canScroll ? Clamp01(mOffset / mLastOffset) : 0;
  ScrollMid->SetHeight(std::max(0.0f, length - ScrollTop->Height() - ScrollBot->Height()));
  float y = window / 2 - share * (window - length);
  for (Sprite* piece : {ScrollTop.Get(), ScrollMid.Get(), ScrollBot.Get()}) {
    piece->Owner()->SetLocalPosition(mRightX - kScrollbarIndent, y, -0.3f);
    piece->Tint.A = alpha;
    y -= piece->Height();
  }
}

void VerticalList::UpdateFades() {
  // Full while at least the fade's own height is still hidden below, then fainter as the end comes
  // nearer.
  if (BottomFade)
    BottomFade->Tint.A =
        Clamp01((TotalHeightOfAllItems() - mOffset - Size().y) / std::abs(BottomFade->Height()));
  if (TopFade) TopFade->Tint.A = Clamp01(mOffset / std::abs(TopFade->Height()));
}
