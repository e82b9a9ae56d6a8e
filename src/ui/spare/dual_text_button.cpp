/*
 * Puts two lines in capitals on a runtime button and tints them by its state. Init comes first, as
 * it records the tints that AdjustToBe later restores.
 */
#include "ui/spare/dual_text_button.h"

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(DualTextButton)

void DualTextButton::Init(const std::string& top, const std::string& bottom, float width, Component* target,
                          const std::string& method, std::vector<Ref<SceneObject>> extras) {
  SetText(top, bottom, false);
  // Has to run while the texts still have their normal tints, because AdjustToBe overwrites them
  // and has only these copies to go back to.
  mColour1 = Text1->Tint;
  mColour2 = Text2->Tint;
  RuntimeButton::Init(width, target, method, std::move(extras));
}

void DualTextButton::SetText(const std::string& top, const std::string& bottom, bool alreadyTranslated) {
  const auto shown = [&](const std::string& text) {
    return ToUpper(LocalisationManager::TranslateUnless(alreadyTranslated, text));
  };
  Text1->Text = shown(top);
  Text2->Text = shown(bottom);
}

void DualTextButton::AdjustToBe(State state) {
  constexpr Colour kDisabled{0.15f, 0.15f, 0.15f};
  // Highlight leaves the visibility and the tint of both lines alone; only the base class reacts
  // to it.
  if (state != State::Highlight) {
    Text1->Owner()->SetActive(state != State::Hidden);
    Text2->Owner()->SetActive(state != State::Hidden);
    Text1->Tint = state == State::Disabled ? kDisabled : mColour1;
    Text2->Tint = state == State::Disabled ? kDisabled : mColour2;
  }
  RuntimeButton::AdjustToBe(state);
}
