/*
 * Unless _ignoreThePressLock is set, an item's tap counts just while it holds the pressed lock of
 * TouchManager. The tap gives the lock back, and so do enabling, disabling and destroying the
 * item, so a tile that goes away doesn't keep it.
 */
#include "ui/lists/list_item.h"

#include "ui/input/touch_manager.h"

COMPONENT(ListItem)

void ListItem::OnCreate() {
  _thisIsGreyedOut = _thisIsDisabled = false;
}

void ListItem::OnEnable() {
  _thisIsGreyedOut = _thisIsDisabled = false;
  ReleasePressedLock();
}

void ListItem::OnDestroy() {
  ReleasePressedLock();
  Tap.Clear();
}

void ListItem::ReleasePressedLock() {
  if (std::exchange(_iHaveThePressedLock, false)) TouchManager::ReleaseCarouselPressedLock();
}

void ListItem::AdjustToBe(BaseRuntimeControl::State state) {
  using State = BaseRuntimeControl::State;
  // Pressed lifts just the disabling; Active also ends the greying out, through Show.
  if (state == State::Active || state == State::Pressed) _thisIsDisabled = false;
  if (state == State::Active) Show();
  if (state == State::Disabled) _thisIsDisabled = true;
  if (state == State::Hidden) Hide();
}

void ListItem::Show() {
  Owner()->SetActive(true);
  _thisIsGreyedOut = _thisIsDisabled = false;
}

void ListItem::Hide() {
  Owner()->SetActive(false);
}

void ListItem::Press() {
  // A finger may hold this very item down.
  _iHaveThePressedLock = _iHaveThePressedLock || TouchManager::TryAndGetCarouselPressedLock();
  OnClick();
}

void ListItem::InvokeTapEvent() {
  if (!_iHaveThePressedLock && !_ignoreThePressLock) return;
  TouchManager::ReleaseCarouselPressedLock();
  _iHaveThePressedLock = false;
  if (_thisIsGreyedOut || _thisIsDisabled) return;
  // Asked last, so a tap on a greyed out or disabled item never gets this far.
  if (!_useOwnTouchEvent && !TouchManager::AttemptToUseButton(Owner()->Name())) return;
  Tap(this);
}
