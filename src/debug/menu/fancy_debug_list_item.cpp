/*
 * Ties a menu row to its button: SetupButton, which has to come first, labels the row and routes
 * clicks to OnButtonPress.
 */
#include "debug/menu/fancy_debug_list_item.h"

#include "debug/menu/fancy_debug_button.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"

COMPONENT(FancyDebugListItem)

void FancyDebugListItem::SetupButton(Button button, OnButtonPressed onPressed, float width) {
  constexpr float kMargins = 0.16f;
  mButton = std::move(button);
  mAdditionalOnPressed = std::move(onPressed);
  Owner()->SetName(mButton->GetButtonText());
  Pointer->SetLocalPosition(-width / 2, 0, 0);

  TextButton->Width = width;
  TextButton->SetCallback(this, "OnButtonPress");
  TextButton->ForceAwake();
  TextButton->SetText(mButton->GetButtonText(), true, false);
  LocalisationManager::AdjustText(*TextButton->GetTextSprite(), width - kMargins);
}

void FancyDebugListItem::AdjustToBe(BaseRuntimeControl::State state) {
  ListItem::AdjustToBe(state);
  const bool isOff = _thisIsDisabled || _thisIsGreyedOut;
  // A row that is off loses its callback, so a click doesn't reach OnButtonPress; a later call
  // with the row on sets it again.
  TextButton->SetCallback(isOff ? nullptr : this, isOff ? "" : "OnButtonPress");
  if (state != BaseRuntimeControl::State::Disabled) TextButton->SetCurrentState(state);
}

void FancyDebugListItem::OnButtonPress() {
  mButton->OnPressed();
  // Comes last, because the screen may answer by clearing the list that holds this row.
  mAdditionalOnPressed(mButton);
}

void FancyDebugListItem::SetInWindow(bool isInWindow) {
  TextButton->Owner()->SetActive(isInWindow);
}

void FancyDebugListItem::SetChosen(bool isChosen) {
  // Needs SetInWindow first, whose flag it reads.
  Pointer->SetActive(isChosen && TextButton->Owner()->ActiveFlag());
}
