/*
 * Fills the template's row of buttons from the choices in the record and runs the action of the
 * one pressed. Bubbles that belong to a choice are collected as they appear, and dismissed
 * together with the popup.
 */
#include "ui/popups/pop_up_multiple_choice.h"

#include "engine/base/text.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up.h"

COMPONENT(PopUpMultipleChoice)

void PopUpMultipleChoice::Setup(const PopUp& popUp) {
  mButtonSpecs = popUp.Buttons;
  for (size_t i = 0; i < Buttons.size(); i++) {
    DummyTextButton& button = *Buttons[i];
    button.Owner()->SetActive(i < mButtonSpecs.size());
    if (i >= mButtonSpecs.size()) continue;
    const ButtonDetails& spec = mButtonSpecs[i];
    button.ButtonType = spec.Type;
    // Before ForceAwake, because a button takes its width when it is built.
    button.Width = spec.Width;
    button.ForceAwake();
    // The handler is found by name: the third button calls IndirectionViaReflection2, which runs
    // choice 2. More buttons need more such methods, listed in METHODS.
    button.SetCallback(this, Format("IndirectionViaReflection{0}", i));
    button.SetText(spec.Label, true, true);
    if (spec.Disabled) button.SetCurrentState(BaseRuntimeControl::State::Disabled);
    if (spec.BubbleMessage.empty()) continue;
    StartRoutine(BubbleManager::Instance()->ShowMessageDelayed(
        0.5f, spec.BubbleMessage, true, {button.Owner(), {spec.BubbleOffset, -0.1f}}, i == 0,
        spec.BubbleNipplePos, BubbleManager::DefaultFontSize, 0, 0,
        {this, &PopUpMultipleChoice::KeepBubble}));
  }
}

std::vector<Ref<DummyTextButton>> PopUpMultipleChoice::Offered() const {
  // Relies on the template having at least as many buttons as the record has choices.
  return {Buttons.begin(), Buttons.begin() + std::ssize(mButtonSpecs)};
}

void PopUpMultipleChoice::KeepBubble(BubbleMessage* bubble) {
  mBubbles.emplace_back(bubble);
}

void PopUpMultipleChoice::OnDestroy() {
  for (BubbleMessage* bubble : mBubbles)
    if (bubble) bubble->Dismiss();
}

void PopUpMultipleChoice::ExecuteButtonAction(size_t index) {
  const PopUpButtonAction action = mButtonSpecs.at(index).Action;  // it may end this popup
  action();
}
