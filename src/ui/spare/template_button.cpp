/*
 * Polls the button each frame and swaps between two objects, calling SetState only when the held
 * state differs from the shown one.
 */
#include "ui/spare/template_button.h"

#include "engine/kit/button.h"

COMPONENT(TemplateButton)

void TemplateButton::SetState(eState state) {
  NormalState->SetActive(state == eState::Normal);
  ActiveState->SetActive(state != eState::Normal);
  mState = state;
}

void TemplateButton::OnFrame() {
  const eState wanted = button->IsHeld() ? eState::Highlight : eState::Normal;
  if (wanted != mState) SetState(wanted);
}
