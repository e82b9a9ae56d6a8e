/*
 * Joins three background pieces into one tile and lays a button's touch area over them. While the
 * tile is Active or Pressed, OnFrame copies the touch into its state, and SetCurrentState darkens
 * the pieces to match.
 */
#include "widgets/panels/shop_overview_button.h"

#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"

COMPONENT(ShopOverviewButton)

Vector2 ShopOverviewButton::Size() const {
  // Sizes are taken without their sign, so a piece of negative width, as a mirrored one may have,
  // still adds to the total.
  return {std::fabs(BackgroundLeft->Width()) + std::fabs(BackgroundCenter->Width()) +
              std::fabs(BackgroundRight->Width()),
          BackgroundCenter->Height()};
}

void ShopOverviewButton::OnStart() {
  Button->ForceAwake();
  ::Button& touch = *Button->Runtime()->UIButton();
  touch.SetSize(Size().x, Size().y);
  // The whole tile's middle is off the centre piece's middle when the sides differ: with 0.2 on
  // the left and 0.4 on the right it lies 0.1 to the right.
  const float shift = (std::fabs(BackgroundRight->Width()) - std::fabs(BackgroundLeft->Width())) / 2;
  touch.Owner()->SetPosition(BackgroundCenter->Owner()->Position() + Vector3(shift, 0, 0));
}

void ShopOverviewButton::OnFrame() {
  // Other states, such as Disabled, stay until someone sets a new one; a touch doesn't change
  // them.
  if (mState != State::Active && mState != State::Pressed) return;
  SetCurrentState(Button->Runtime()->UIButton()->WillClick() ? State::Pressed : State::Active);
}

void ShopOverviewButton::SetCurrentState(State state) {
  mState = state;
  const float light = state == State::Pressed ? 0.7f : state == State::Disabled ? 0.4f : 1;
  for (Sprite* piece :
       std::initializer_list<Sprite*>{BackgroundLeft, BackgroundCenter, BackgroundRight, CashIcon, Image})
    if (piece) piece->Tint = {light, light, light};
}
