/*
 * Places icons and the label on a text button, once, as soon as the button is built. The base
 * class waits for that and calls SetPositions, where each kind works out its places from the
 * placeholder's width, with 0 as the button's middle.
 */
#include "ui/controls/icon_buttons.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "ui/controls/dummy_text_button.h"

COMPONENT(ButtonIcons)
COMPONENT(IconButton)
COMPONENT(IconTextButton)
COMPONENT(TwoIconTextButton)

namespace {

AnchorPoint AnchorOf(int side) {
  return side < 0 ? AnchorPoint::MiddleLeft : side > 0 ? AnchorPoint::MiddleRight : AnchorPoint::MiddleCentre;
}

}  // namespace

void ButtonIcons::OnFrame() {
  if (mIsDone || !Button || !Button->Runtime()) return;
  // Placed a single time: a label or width that changes later moves nothing until SetPositions is
  // called again.
  mIsDone = true;
  SetPositions();
}

float ButtonIcons::ButtonWidth() const {
  return Button->Width;
}

void ButtonIcons::PlaceIcon(Sprite* icon, int side, float x) const {
  icon->Anchor = AnchorOf(side);
  icon->Owner()->SetLocalPosition(x, 0, -0.1f);
}

void ButtonIcons::PlaceText(int side, float x) const {
  TextSprite* text = Button->GetTextSprite();
  text->Anchor = AnchorOf(side);
  SceneObjectHelper::SetLocalX(text->Owner(), x);
}

void IconButton::SetPositions() {
  PlaceIcon(Icon, 0, 0);
}

void IconTextButton::SetPositions() {
  const int side = IconRightOfText ? 1 : -1;
  // With a width of 0.96, an icon 0.2 wide and the icon on the left, edge is -0.48 and inwards is
  // 1. The big layout puts the icon's left edge at -0.4 and the text's middle at 0.04; the other
  // puts them at -0.33 and the text's left edge at -0.08.
  const auto edge = static_cast<float>(side) * ButtonWidth() / 2, inwards = static_cast<float>(-side);
  const float icon = Icon->Width();
  if (DefaultPositionBig) {
    PlaceIcon(Icon, side, edge + inwards * 0.08f);
    PlaceText(0, inwards * ((icon + 0.08f) / 2 - BigFudge));
  } else {
    PlaceIcon(Icon, side, edge + inwards * 0.15f);
    PlaceText(side, edge + inwards * (0.2f + icon));
  }
}

void TwoIconTextButton::SetPositions() {
  const float left = -ButtonWidth() / 2;
  PlaceIcon(Icon1, -1, left + 0.15f);
  PlaceIcon(Icon2, -1, left + 0.15f);
  // Measured from Icon1 for both, so the text stays put when SetIcon swaps them.
  PlaceText(-1, left + 0.2f + Icon1->Width());
}

void TwoIconTextButton::SetIcon(bool first) {
  Icon1->Owner()->SetActive(first);
  Icon2->Owner()->SetActive(!first);
}
