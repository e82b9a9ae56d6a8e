/*
 * Works out the button's width from its text, icon and spaces, whatever width is passed in, then
 * places text and icon from the right end inwards.
 */
#include "ui/spare/runtime_right_icon_button.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(RuntimeRightIconButton)

void RuntimeRightIconButton::InitCustom(float) {
  // Has to come first, because the width of the text is measured below.
  SetText(ButtonText, false, CapitaliseString);
  const float icon = Icon ? Icon->Width() : 0;
  const float text = ForceFixedWidth ? FixedWidth : spriteText->Width();
  mWidth = SceneObjectHelper::To2DP(icon + text + IconTextSpace + RightEndSpace + LeftEndSpace);
  RuntimeButton::InitCustom(mWidth);
  // Positions count from the button's middle: with a width of 4 and a RightEndSpace of 0.5 the
  // content ends at 1.5, and an icon 1 wide has its middle at 1.
  const float right = mWidth / 2 - RightEndSpace;
  SceneObjectHelper::SetLocalX(spriteText->Owner(), right - icon - text / 2 - IconTextSpace);
  if (Icon) SceneObjectHelper::SetLocalX(Icon->Owner(), right - icon / 2);
}

float RuntimeRightIconButton::Height() const {
  return graphicLeft->Height();
}

void RuntimeRightIconButton::AdjustToBe(State state) {
  RuntimeTextButton::AdjustToBe(state);
  if (Icon) Icon->Owner()->SetActive(state != State::Hidden);
}
