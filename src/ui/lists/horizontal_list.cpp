/*
 * Places a row around its selected item. Each item's x is its distance in steps from the selected
 * one, times the item width, plus an offset common to the row: the spring's position and, during a
 * drag, the finger's. Gestures, keys and taps change the selection through SetSelectedIndex.
 * OnFixedStep advances the spring, and LayOut draws the result in every frame. A change of
 * selection renumbers the steps, so the offset must change with it or the row would jump.
 */
#include "ui/lists/horizontal_list.h"

#include <algorithm>

#include "engine/object/time.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/gesture_event_system.h"
#include "ui/lists/list_item.h"

COMPONENT(HorizontalList)

namespace {

constexpr float kTimeBetweenDragAndFlick = 0.2f;
// Critical damping would be 2 * sqrt(5000 * 50) = 1000. At 800 the row comes in a little faster,
// with next to no swing.
constexpr float kStiffness = 5000, kDamping = 800, kMass = 50;
constexpr float kCutoff = 0.51f;  // part of an item after which the next one is selected

// 1 in the middle, falling softly to 0 at a distance of `width`.
float Bump(float x, float width) {
  return (1 - std::cos(Clamp01(1 - std::fabs(x / width)) * kPi)) / 2;
}

}  // namespace

// ---- Geometry

int HorizontalList::NumIconsOnSideOfSelectedItem() const {
  const float fitting = (GUICamera::ScreenWorldWidth() - ItemWidth()) * 0.5f / ItemWidth();
  const float whole = std::ceil(fitting);
  // If less than a fifth of an item is missing to the next whole number, one more is added. With
  // items of 0.9, a screen of 4.0 fits 1.72 a side and gives 2; a screen of 4.4 fits 1.94 and
  // gives 3.
  return RoundToInt(whole - fitting < 0.2f ? whole + 1 : whole);
}

float HorizontalList::GapOnSideFromCrushingTheWidthOfTheItems() const {
  // Can be negative: a screen of 4.4 with three items of 0.9 a side gives (4.4 - 5.4) / 2 = -0.5.
  return (GUICamera::ScreenWorldWidth() -
          ItemWidth() * 2 * static_cast<float>(NumIconsOnSideOfSelectedItem())) /
         2;
}

bool HorizontalList::ShouldApplyCarouselBehaviour() const {
  return !ForceCarouselOff && NumItems() >= NumIconsOnScreen();
}

float HorizontalList::TargetWorldPositionX(int index) const {
  int steps = index - mSelectedIndex;
  if (ShouldApplyCarouselBehaviour()) {
    const int side = NumIconsOnSideOfSelectedItem();
    // Steps are brought into the range from -side to count - side - 1, one place for each item.
    // With 10 items, 2 a side and item 0 selected, item 9 is 9 steps away, which is over 7, so it
    // stands at -1, just left of the middle.
    if (steps < -side) steps += NumItems();
    if (steps > NumItems() - side - 1) steps -= NumItems();
  }
  return static_cast<float>(steps) * ItemWidth();
}

float HorizontalList::TargetWorldPositionY(const ListItem& item, float x) {
  float y = 0;
  // Shifted by half a turn, so that the curve is 0 in the middle and rises to both sides.
  if (item.ListItemCurveScale != 0) y = std::cos(item.ListItemCurveScale * x + kPi) + 1;
  if (item.ListItemCentreOffset != 0)
    y += item.ListItemCentreOffset * Bump(x, item.ListItemCentreOffsetScale);
  return y;
}

float HorizontalList::TargetScale(const ListItem& item, float x) {
  if (item.ListItemCentreScale == 0) return 1;
  return 1 + item.ListItemCentreScale * Bump(x, item.ListItemCentreOffsetScale);
}

float HorizontalList::TouchUnitsToWorldUnits(float pixels) {
  return GUICamera::ScreenWorldWidth() * pixels / GUICamera::ScreenPointWidth();
}

// ---- Items

ListItem* HorizontalList::SelectedItem() const {
  return mSelectedIndex >= 0 && mSelectedIndex < NumItems() ? GetItem(mSelectedIndex) : nullptr;
}

void HorizontalList::SetSelectedIndex(int index) {
  const bool round = ShouldApplyCarouselBehaviour();
  // Going round leads to the other end, however far the index is out: 12 of 10 items gives 0, not
  // 2. An empty list ends up with 0, for which SelectedItem is null.
  if (index >= NumItems()) index = round ? 0 : MaxIndex();
  if (index < 0) index = round ? MaxIndex() : 0;
  mSelectedIndex = index;
  if (mIsDragging) {
    // In a drag the row's place belongs to FollowDrag, so only the pause for flicks is started.
    // Otherwise the drag is forgotten and the spring takes over.
    mDragFlickTimer = kTimeBetweenDragAndFlick;
  } else {
    mDragFraction = 0;
    mSteppedByDrag = false;
    SpringFromWhereItIs();
  }
  OnSelectionChangeEvent(SelectedItem());
}

// Nothing jumps: the row springs from where it was last drawn until the selected item is in the middle.
void HorizontalList::SpringFromWhereItIs() {
  // The selected item's target is 0, so its drawn x is just the offset the row needs. If the item
  // at 0.9 is chosen, the steps shift everything by -0.9 and the spring starts at 0.9. Both
  // positions are set, or LayOut would blend in the old one.
  if (const ListItem* item = SelectedItem())
    mSpringyPosition = mFormerSpringyPosition = item->Owner()->LocalPosition().x;
}

void HorizontalList::OnClickItem(ListItem* item) {
  if (CurrentState() == State::Disabled || CurrentState() == State::Hidden || mIsDragging || !mTapEnabled)
    return;
  OnItemPressedEvent(item);
  // Looked up after the event, since a listener may have changed the list; an item that is gone
  // isn't selected.
  const auto place = std::find(items.begin(), items.end(), Ref<ListItem>(item));
  if (place != items.end()) SetSelectedIndex(static_cast<int>(place - items.begin()));
}

void HorizontalList::Clear() {
  BaseList::Clear();
  mSelectedIndex = 0;
}

void HorizontalList::MarkAllItemsAdded() {
  // Drag and spring are cleared before the layout, so a newly filled row appears in place. The
  // selected index is kept, as it is chosen beforehand.
  mIsDragging = mSteppedByDrag = false;
  mVelocity = mDragFraction = 0;
  mSpringyPosition = mFormerSpringyPosition = 0;
  BaseList::MarkAllItemsAdded();
  LayOut();
}

void HorizontalList::OnActivate() {
  BaseList::OnActivate();
  SetCarouselMovementEnabled(DragEnabled);
  LayOut();
}

void HorizontalList::OnDeactivate() {
  BaseList::OnDeactivate();
  SetCarouselMovementEnabled(false);
}

void HorizontalList::OnStart() {
  BaseList::OnStart();
  LayOut();
}

void HorizontalList::SetCarouselMovementEnabled(bool enabled) {
  // Keeps the handlers from being added twice. It also means that a list whose DragEnabled was off
  // from the start keeps its taps, as mTapEnabled is not touched.
  if (enabled == mMovementEnabled) return;
  mMovementEnabled = mTapEnabled = enabled;
  const Ref<GestureEventSystem> gestures = GestureEventSystem::IfThere();
  if (!gestures) return;
  if (enabled) {
    gestures->Drag.Add(this, &HorizontalList::DragStarted);
    gestures->DragUpdate.Add(this, &HorizontalList::DragUpdated);
    gestures->DragComplete.Add(this, &HorizontalList::DragCompleted);
    gestures->Flick.Add(this, &HorizontalList::Flicked);
  } else {
    gestures->Drag.Remove(this, &HorizontalList::DragStarted);
    gestures->DragUpdate.Remove(this, &HorizontalList::DragUpdated);
    gestures->DragComplete.Remove(this, &HorizontalList::DragCompleted);
    gestures->Flick.Remove(this, &HorizontalList::Flicked);
  }
}

// ---- Gestures

bool HorizontalList::AcceptsInput() const {
  return BaseList::AcceptsInput() && mListenForGestures;
}

void HorizontalList::ChooseNext(int direction) {
  const int next = mSelectedIndex + direction;
  // At the end of a row that doesn't go round nothing is called, so no selection event is sent.
  if (ShouldApplyCarouselBehaviour() || (next >= 0 && next <= MaxIndex())) SetSelectedIndex(next);
}

bool HorizontalList::AcceptsGestureAt(const GenericTouch& touch) const {
  return AcceptsInput() && !touch.IsFromKeys && Contains(touch.Position);
}

void HorizontalList::DragStarted(GenericTouch touch) {
  if (!AcceptsGestureAt(touch)) return;
  mDragFraction = 0;
  // Set before FollowDrag, because SetSelectedIndex behaves differently during a drag.
  mIsDragging = true;
  mSteppedByDrag = false;
  for (ListItem* item : items)
    if (item) item->LetGo();
  FollowDrag(touch);
}

void HorizontalList::DragUpdated(GenericTouch touch) {
  if (mIsDragging) FollowDrag(touch);
}

void HorizontalList::DragCompleted(GenericTouch touch) {
  if (!mIsDragging || !SelectedItem()) return;
  // Takes over the place where the finger left the item, before the drag's share of the offset is
  // dropped. An item of 0.9 let go at a fraction of 0.4 springs back from 0.36.
  SpringFromWhereItIs();
  mDragFraction = 0;
  mSteppedByDrag = mIsDragging = false;
  FollowDrag(touch);
  mDragFraction = 0;  // no finger, no item between two places
  mSteppedByDrag = false;
}

// It comes before the end of its drag: one that has stepped just now isn't stepped again.
void HorizontalList::Flicked(GenericTouch touch) {
  if (!AcceptsGestureAt(touch) || mDragFlickTimer != 0) return;
  const float velocity = touch.AverageEndingVelocity().x;
  // The drag is still on here, so this only moves the selection; DragCompleted then starts the
  // spring from where the new item was drawn.
  if (velocity != 0) SetSelectedIndex(mSelectedIndex + (velocity > 0 ? -1 : 1));
}

void HorizontalList::FollowDrag(const GenericTouch& touch) {
  float fraction = mDragFraction + TouchUnitsToWorldUnits(touch.DeltaPosition.x) / ItemWidth();
  // Dragging left: at -0.6 the next item is selected and the fraction stays -0.6. At -1.1 the
  // finger is a whole item further, so it becomes -0.1 and another step is possible. Had it
  // returned from -0.6 to -0.4 instead, the step would have been taken back.
  if (mSteppedByDrag && std::fabs(fraction) >= 1) {
    mSteppedByDrag = false;
    fraction -= fraction > 0 ? 1.0f : -1.0f;
  }
  const int towards = fraction > 0 ? -1 : 1;  // a finger that moves right brings the item on the left
  if (std::fabs(fraction) > kCutoff && !mSteppedByDrag) {
    const bool atEnd = mSelectedIndex == (towards < 0 ? 0 : MaxIndex());
    if (atEnd && !ShouldApplyCarouselBehaviour()) return;  // the row stops following
    SetSelectedIndex(mSelectedIndex + towards);
    mSteppedByDrag = true;
  } else if (std::fabs(fraction) <= kCutoff && fraction != 0 && mSteppedByDrag) {
    SetSelectedIndex(mSelectedIndex - towards);  // the finger came back
    mSteppedByDrag = false;
  }
  mDragFraction = fraction;
}

// ---- Layout

void HorizontalList::OnFixedStep() {
  mDragFlickTimer = std::max(0.0f, mDragFlickTimer - Time::FixedDelta());
  // Kept together with the time of the step, so that LayOut can blend between the two positions.
  mFormerSpringyPosition = mSpringyPosition;
  mStepTime = Time::Now();
  if (!items.empty()) StepSpring();
}

// In every frame: the row stays under the finger, and springs smoothly at any frame rate.
void HorizontalList::LayOut() {
  const auto sinceStep = static_cast<float>(Time::Now() - mStepTime) / Time::FixedDelta();
  const float sprung = Lerp(mFormerSpringyPosition, mSpringyPosition, Clamp01(sinceStep));
  float dragged = mDragFraction;
  // Past the cutoff the selection has already moved on, so the offset is counted from the new
  // item. At -0.6 it becomes 0.4: the new item is 0.4 of a width right of the middle, just where
  // it was before the step.
  if (dragged > kCutoff) dragged -= 1;
  if (dragged < -kCutoff) dragged += 1;
  // A row that is caught while it springs goes on to the finger, and doesn't jump there.
  const float offset = sprung + (mIsDragging ? dragged * ItemWidth() : 0);
  for (int i = 0; i < NumItems(); ++i) {
    ListItem* item = GetItem(i);
    if (!item) continue;
    item->SetFractionToBeingCurrentlySelected(ClosenessToCentre(i));
    const float x = TargetWorldPositionX(i) + offset;
    const Vector3 place(x, TargetWorldPositionY(*item, x), 0);
    if (place != item->Owner()->LocalPosition()) {
      item->Owner()->SetLocalPosition(place);
      if (i == 0) OnItemMoveEvent(item);
    }
    const float scale = TargetScale(*item, x);
    item->Owner()->SetLocalScale({scale, scale, 1});
  }
}

void HorizontalList::StepSpring() {
  // Set only by a drag. The return below leaves it on until the row has settled, while a row that
  // springs after a tap doesn't report that it moves.
  if (mIsDragging) mIsMoving = true;
  if (mSpringyPosition != 0) {
    const float step = Time::FixedDelta();
    // The new velocity is used for the position at once, which keeps the fixed steps stable.
    // Exactly 0 stands for rest, so within 0.01 both values are set to it.
    mVelocity += step * (mSpringyPosition * -kStiffness + mVelocity * -kDamping) / kMass;
    mSpringyPosition += step * mVelocity;
    if (std::fabs(mSpringyPosition) >= 0.01f) return;
    mSpringyPosition = mVelocity = 0;
  }
  if (!mIsDragging) mIsMoving = false;
}

float HorizontalList::ClosenessToCentre(int index) const {
  const float f = mDragFraction;
  const float a = std::fabs(f);
  // The selected item and the neighbour that the finger brings in add up to 1. At 0.3 they have
  // 0.7 and, on the left, 0.3. At 0.6 the left one has become the selected item with 0.6, and the
  // former one, now on its right, has 0.4.
  if (index == mSelectedIndex) return a <= kCutoff ? 1 - a : a;
  const int count = NumItems();
  const bool isLeft = index == (mSelectedIndex - 1 + count) % count;
  const bool isRight = index == (mSelectedIndex + 1) % count;
  if ((isLeft && f > 0 && a <= kCutoff) || (isRight && f < 0 && a <= kCutoff)) return a;
  if ((isLeft && f < 0 && a > kCutoff) || (isRight && f > 0 && a > kCutoff)) return 1 - a;
  return 0;
}
