/*
 * Fills in the button's text at the start, and can set one alpha on the text and on the sprites of
 * one look.
 */
#include "ui/spare/custom_button.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(CustomButton)

void CustomButton::OnStart() {
  const std::string text = LocalisationManager::Translate(ButtonText);
  RaceText->Text = ToCapital ? ToUpper(text) : text;
  TemplateButton::OnStart();
}

void CustomButton::ChangeAllAlphas(float alpha) {
  RaceText->Tint.A = alpha;
  // The other look keeps its old alpha, so a change of state needs another call.
  const SceneObject* look = mState == eState::Normal ? NormalState : ActiveState;
  for (Sprite* sprite : look->GetAllBelow<Sprite>(true)) sprite->Tint.A = alpha;
}
