/*
 * Each frame compares Pressed with what the button reports and, where they differ, takes or gives
 * back the lock before switching. Fades run on a countdown that Opacity reads.
 */
#include "ui/lists/pressable_list_item.h"

#include <algorithm>

#include "engine/kit/button.h"
#include "engine/object/time.h"
#include "ui/input/touch_manager.h"

COMPONENT(PressableListItem)

namespace {

constexpr float kFadeTime = 0.5f, kDim = 0.25f;

}  // namespace

void PressableListItem::OnFrame() {
  mFadeLeft = std::max(mFadeLeft - Time::Delta(), 0.0f);
  if (Pressed == Button->WillClick()) return;
  if (Pressed) {
    ReleasePressedLock();
  } else {
    // Without the lock Pressed stays false, and the next frame tries again.
    if (!_iHaveThePressedLock && !TouchManager::TryAndGetCarouselPressedLock()) return;
    _iHaveThePressedLock = true;
  }
  Pressed = !Pressed;
  AdjustForNewPressedState();
}

void PressableListItem::LetGo() {
  Button->LetGo();
}

void PressableListItem::GreyOutThisItem(bool greyedOut) {
  if (greyedOut != _thisIsGreyedOut) StartFade();
  ListItem::GreyOutThisItem(greyedOut);
}

void PressableListItem::StartFade() {
  mFadeLeft = kFadeTime;
}

float PressableListItem::Opacity() const {
  const float left = mFadeLeft / kFadeTime;
  // Halfway through a fade both ways give 0.625; at its end it is 0.25 or 1.
  return Lerp(kDim, 1.0f, _thisIsDisabled || _thisIsGreyedOut ? left : 1 - left);
}
