/*
 * Gathers what is typed into Text while an entry is active. ShowKeyboard claims the input as
 * Typing, HideKeyboard gives it back, and OnFrame reads only while that claim is heard.
 */
#include "ui/input/touch_keyboard_helper.h"

#include "engine/input/input.h"
#include "ui/input/input_owner.h"

COMPONENT(TouchKeyboardHelper)

namespace {

// All bytes of it.
void EraseLastCharacter(std::string& text) {
  while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
  // What is left is the character's first byte: of ß the loop drops 0x9F, and this 0xC3.
  if (!text.empty()) text.pop_back();
}

}  // namespace

void TouchKeyboardHelper::ShowKeyboard(std::string text) {
  Text = std::move(text);
  mIsActive = true;
  TakeInput(this, InputOwner::Typing);
}

void TouchKeyboardHelper::HideKeyboard() {
  mIsActive = false;
  TakeInput(this, InputOwner::Screen);
}

void TouchKeyboardHelper::OnFrame() {
  if (!mIsActive || !IsHeardBy(InputOwner::Typing)) return;
  for (const char typed : Input::Text()) {
    // Whatever was typed after Enter in the same frame is dropped.
    if (typed == '\n') return HideKeyboard();
    if (typed == '\b')
      EraseLastCharacter(Text);
    else
      Text += typed;
  }
}
