/*
 * Adds a label to the three-piece button and keeps its colour, alpha and visibility in step with
 * the button's state. The label is set before the width, since the button may be sized by it.
 * OnActivate notes the label's place and OnDeactivate puts it back for the next user of the copy.
 */
#include "ui/controls/runtime_text_button.h"

#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(RuntimeTextButton)

void RuntimeTextButton::Init(const std::string& text, float width, Component* target,
                             const std::string& method, std::vector<Ref<SceneObject>> extras,
                             bool alreadyLocalised) {
  // Has to be read before a state tints the label. On a reused copy it is right only if
  // OnDeactivate has restored the tint.
  NormalColour = spriteText->Tint;
  SetText(text, alreadyLocalised, true);
  const bool asWideAsText = width == -1;
  // The last argument makes the base add the ends to the label's width and shift the button to the
  // left.
  RuntimeButton::Init(asWideAsText ? std::fabs(spriteText->Width()) : width, target, method,
                      std::move(extras), asWideAsText);
}

void RuntimeTextButton::SetText(const std::string& text, bool alreadyLocalised, bool makeUpper) {
  std::string label = LocalisationManager::TranslateUnless(alreadyLocalised, text);
  spriteText->Text = makeUpper ? ToUpper(label) : label;
}

void RuntimeTextButton::AdjustToBe(State state) {
  spriteText->Owner()->SetActive(state != State::Hidden);
  if (state == State::Active) spriteText->Tint = NormalColour;
  if (state == State::Disabled) spriteText->Tint = DisabledTextColour;
  if (state == State::Pressed || state == State::Highlight)
    spriteText->Tint = UsePressedTextColour ? PressedTextColour : NormalColour;
  RuntimeButton::AdjustToBe(state);
}

void RuntimeTextButton::SetAlpha(float alpha) {
  RuntimeButton::SetAlpha(alpha);
  spriteText->Tint.A = alpha;
}

void RuntimeTextButton::OnActivate() {
  RuntimeButton::OnActivate();
  mTextPosition = spriteText->Owner()->LocalPosition();
}

void RuntimeTextButton::OnDeactivate() {
  spriteText->Tint = NormalColour;
  // ButtonIcons may have changed the label's anchor and place; a reused copy would otherwise keep
  // them.
  spriteText->Anchor = AnchorPoint::MiddleCentre;
  spriteText->Owner()->SetLocalPosition(mTextPosition);
}
