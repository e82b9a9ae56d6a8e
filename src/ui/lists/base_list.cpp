/*
 * Keeps the items of a row and connects them to input. While an item is in the list, its taps go
 * to OnClickItem; arrows and the wheel go through StepTo to ChooseNext. The derived list supplies
 * both. State changes are handed on to the items, and a resize of the screen works out the width
 * again where it depends on the screen.
 */
#include "ui/lists/base_list.h"

#include "audio/audio_manager.h"
#include "engine/app/screen.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/input/desk_keys.h"
#include "ui/input/gesture_event_system.h"
#include "ui/lists/generic_list_item.h"
#include "ui/lists/list_item.h"

COMPONENT(BaseList)

float BaseList::ItemWidth() const {
  // Negative means not worked out yet. With DesiredMenuItemWidth at -1, a screen 4 wide gives 0.8
  // before rounding.
  if (mCachedWidth < 0) {
    const float width = DesiredMenuItemWidth < 0 ? GUICamera::ScreenWorldWidth() / 5 : DesiredMenuItemWidth;
    mCachedWidth = ResolutionManager::RoundToPointMultiple(width, 4);
  }
  return mCachedWidth;
}

Vector2 BaseList::Size() const {
  return {GUICamera::ScreenWorldWidth(), Height};
}

void BaseList::AddItem(ListItem* item) {
  item->Owner()->SetParent(Owner());
  items.emplace_back(item);
  item->Tap.Add(this, &BaseList::OnClickItem);
  item->OnActivate();
}

void BaseList::RemoveItem(ListItem* item) {
  std::erase(items, Ref<ListItem>(item));
  if (!item) return;
  item->Tap.Remove(this, &BaseList::OnClickItem);
  item->Shutdown();
  UICacheManager::Instance()->ReleaseItem(item->Owner());
}

void BaseList::Clear() {
  // RemoveItem takes its entry out of the row, so the front is a new one each time; counting up an
  // index would skip items.
  while (!items.empty()) {
    ListItem* first = items[0];
    if (first)
      RemoveItem(first);
    else
      items.erase(items.begin());
  }
}

void BaseList::MarkAllItemsAdded() {
  AllItemsAdded();
  OnFixedStep();
}

bool BaseList::AcceptsInput() const {
  return CurrentState() != State::Disabled && CurrentState() != State::Hidden;
}

// Of several lists, the wheel turns the one under the mouse.
void BaseList::OnFrame() {
  if (items.empty() || !AcceptsInput()) return;
  const Ref<GestureEventSystem> gestures = GestureEventSystem::IfThere();
  const bool isWheelFree = !gestures || gestures->Pinch.Empty();
  // TakeWheel is reached only by a list with a claim to the wheel: it is under the mouse, or it
  // follows keys and nothing listens to Pinch.
  if (Contains(Input::MousePosition()) || (FollowsKeys && isWheelFree))
    if (const float wheel = DeskKeys::TakeWheel(); wheel != 0) StepTo(wheel > 0 ? -1 : 1);
  if (!FollowsKeys) return;
  if (const int direction = DeskKeys::TakeAcross()) StepTo(direction);
  if (SelectedItem() && DeskKeys::TakeEnter()) SelectedItem()->Press();
}

void BaseList::StepTo(int direction) {
  const ListItem* before = SelectedItem();
  ChooseNext(direction);
  if (SelectedItem() != before) AudioManager::PlaySound(AudioEvent::Frontend_MapScroll);
}

void BaseList::OnActivate() {
  for (ListItem* item : items)
    if (item) item->OnActivate();
  AdjustToBe(CurrentState());
  // Removed first, so that a second activation doesn't subscribe twice.
  Screen::Resized.Remove(this, &BaseList::FitToScreen);
  Screen::Resized.Add(this, &BaseList::FitToScreen);
}

void BaseList::OnDeactivate() {
  Screen::Resized.Remove(this, &BaseList::FitToScreen);
}

void BaseList::FitToScreen() {
  if (DesiredMenuItemWidth >= 0) return;
  mCachedWidth = -1;
  for (ListItem* item : items)
    if (auto* tile = dynamic_cast<GenericListItem*>(item)) tile->SetWidth(ItemWidth());
}

void BaseList::AdjustToBe(State state) {
  for (ListItem* item : items)
    if (item) item->AdjustToBe(state);
}

void BaseList::DisableAllItems() {
  // Qualified, so that an override in a derived list isn't run.
  BaseList::AdjustToBe(State::Disabled);
}
void BaseList::EnableAllItems() {
  BaseList::AdjustToBe(State::Active);
}
