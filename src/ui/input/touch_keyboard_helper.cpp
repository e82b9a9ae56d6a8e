#include "ui/input/touch_keyboard_helper.h"

#include "engine/input/input.h"
#include "ui/input/desk_keys.h"

COMPONENT(TouchKeyboardHelper)

namespace {

// All bytes of it.
void EraseLastCharacter(std::string& text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  if (!text.empty()) text.pop_back();
}

}  // namespace

void TouchKeyboardHelper::ShowKeyboard(std::string text) {
  Text = std::move(text);
  mIsActive = true;
  DeskKeys::SetSuspended(this, true);
}

void TouchKeyboardHelper::HideKeyboard() {
  mIsActive = false;
  DeskKeys::SetSuspended(this, false);
}

void TouchKeyboardHelper::OnFrame() {
  if (!mIsActive) return;
  for (const char typed : Input::Text()) {
    if (typed == '\n') {
      DeskKeys::TakeEnterForPopUp();  // it has ended the entry, and doesn't answer what follows
      return HideKeyboard();
    }
    if (typed == '\b')
      EraseLastCharacter(Text);
    else
      Text += typed;
  }
}
