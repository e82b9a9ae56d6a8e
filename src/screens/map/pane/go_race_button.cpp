/*
 * Fits the caption to the button once at creation, then derives the look from the control's state
 * each frame. A change made through the control therefore shows at the next frame. Enter is turned
 * into a click of that same control.
 */
#include "screens/map/pane/go_race_button.h"

#include "core/scene/ui_helpers.h"
#include "engine/kit/button.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/input/desk_keys.h"

COMPONENT(GoRaceButton)

void GoRaceButton::OnCreate() {
  RaceText->Text = LocalisationManager::Translate(ButtonText);
  LocalisationManager::AdjustText(*RaceText, Control()->Width() - 0.3f);
  SetState(eState::Normal);
}

Ref<Button> GoRaceButton::Control() const {
  return Get<Button>();
}

void GoRaceButton::SetState(eState state) {
  mState = state;
  NormalState->SetActive(state == eState::Normal);
  DisabledState->SetActive(state == eState::Disabled);
}

void GoRaceButton::SetDisabled(bool disabled) {
  Control()->SetDisabled(disabled);
}

void GoRaceButton::ChangeAllAlphas(float alpha) {
  for (const UiPiece* piece : Owner()->GetAllBelow<UiPiece>(true)) UIHelpers::SetAlpha(piece, alpha);
}

void GoRaceButton::OnFrame() {
  const ButtonState control = Control()->State();
  // Over keeps the look of the frame before; Normal gives the normal look, and other states the
  // disabled one.
  if (control != ButtonState::Over)
    SetState(control == ButtonState::Normal ? eState::Normal : eState::Disabled);
  // The state is tested first, so a disabled button doesn't take the key.
  if (control != ButtonState::Disabled && DeskKeys::TakeEnter()) Control()->Click();
}
