// What tiles of carousels have in common: of all on the screen, one at most counts as pressed, and they fade
// when they are greyed out.
#pragma once

#include "ui/lists/list_item.h"

class Button;

class PressableListItem : public ListItem {
 public:
  void GreyOutThisItem(bool greyedOut) override;
  void LetGo() override;

 protected:
  void OnFrame() override;
  virtual void AdjustForNewPressedState() {}
  void StartFade();
  void EndFade() { mFadeLeft = 0; }
  float Opacity() const;  // as it fades

  bool Pressed = false;
  Ref<::Button> Button;

 private:
  float mFadeLeft = 0;  // seconds

  FIELDS(ListItem, Button)
};
