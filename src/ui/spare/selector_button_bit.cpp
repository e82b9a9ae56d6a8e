/*
 * Draws one piece of a joined row by showing some of its sprites and hiding the rest. Init fits
 * the piece to its text and remembers whether it is at an end. UpdateGraphics then chooses by its
 * own press and its right neighbour's, so it has to be called when either changes.
 */
#include "ui/spare/selector_button_bit.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"

COMPONENT(SelectorButtonBit)

float SelectorButtonBit::Init(const std::string& text, bool isLeftEnd, bool isRightEnd) {
  mIsLeftEnd = isLeftEnd;
  mIsRightEnd = isRightEnd;
  Text->Text = text;
  const float width = SceneObjectHelper::To2DP(Text->Width() + 0.08f);
  MiddleNormal->SetWidth(width);
  MiddlePressed->SetWidth(width);
  // These five share the right edge of the middle part, because UpdateGraphics shows exactly one
  // of them at a time.
  for (const Ref<Sprite>& end :
       {RightNormal, RightPressed, JoinNormalNormal, JoinPressedPressed, JoinPressedNormal})
    end->Owner()->SetLocalPosition(width, 0, 0);
  SceneObjectHelper::SetLocalX(Text->Owner(), width / 2);
  Button->SetSize(width, MiddleNormal->Height());
  // Init has to run before UpdateGraphics, which can leave the width of this join negative.
  return width + JoinPressedNormal->Width();
}

void SelectorButtonBit::UpdateGraphics(bool isPressed, bool isToRightPressed) {
  MiddleNormal->SetShown(!isPressed);
  MiddlePressed->SetShown(isPressed);
  LeftNormal->SetShown(mIsLeftEnd && !isPressed);
  LeftPressed->SetShown(mIsLeftEnd && isPressed);
  RightNormal->SetShown(mIsRightEnd && !isPressed);
  RightPressed->SetShown(mIsRightEnd && isPressed);
  JoinNormalNormal->SetShown(!mIsRightEnd && !isPressed && !isToRightPressed);
  JoinPressedPressed->SetShown(!mIsRightEnd && isPressed && isToRightPressed);
  JoinPressedNormal->SetShown(!mIsRightEnd && isPressed != isToRightPressed);
  // Mirrored when the neighbour is the pressed one.
  JoinPressedNormal->SetWidth(std::abs(JoinPressedNormal->Width()) * (isPressed ? 1 : -1));
  // The anchor changes sides together with the sign of the width, so that the mirrored join stays
  // in its place.
  JoinPressedNormal->Anchor = isPressed ? AnchorPoint::MiddleLeft : AnchorPoint::MiddleRight;
}
