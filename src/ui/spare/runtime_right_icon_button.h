// A text button with an icon at its right, as wide as both need.
// Would be used by a template of "RuntimeButtons/".
#pragma once

#include "ui/controls/runtime_text_button.h"

class RuntimeRightIconButton : public RuntimeTextButton {
 public:
  void InitCustom(float width) override;
  void SetState(State state) { AdjustToBe(state); }  // only shows it
  float Width() const { return mWidth; }
  float Height() const;  // of its left end
  void AdjustToBe(State state) override;

 private:
  Ref<Sprite> Icon;
  float IconTextSpace = 0, RightEndSpace = 0, LeftEndSpace = 0;
  TextId ButtonText;
  bool ForceFixedWidth = false;
  float FixedWidth = 0;
  bool CapitaliseString = false;

  float mWidth = 0;

  FIELDS(RuntimeTextButton, Icon, IconTextSpace, RightEndSpace, LeftEndSpace, ButtonText, ForceFixedWidth,
         FixedWidth, CapitaliseString)
};
