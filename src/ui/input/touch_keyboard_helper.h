// Takes a line of text from the keyboard, for the screen that it stands on, and has the input meanwhile.
#pragma once

#include "engine/object/component.h"

class TouchKeyboardHelper : public Component {
 public:
  void ShowKeyboard(std::string text);
  void HideKeyboard();
  bool IsKeyboardActive() const { return mIsActive; }  // until it is hidden, or the player presses Enter

  std::string Text;  // stays when the entry has ended

 private:
  void OnFrame() override;

  bool mIsActive = false;

  FIELDS(Component)
};
