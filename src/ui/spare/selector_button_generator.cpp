/*
 * Builds a row of pieces and keeps the number of pressed ones within limits. Generate sets them
 * side by side by the widths that Init answers. A press reaches OnSelectAction, which changes
 * mPressedOrder, redraws the row and then tells the listeners. mPressedOrder holds indices into
 * mBits, so a new row has to start with it cleared.
 */
#include "ui/spare/selector_button_generator.h"

#include "engine/base/lists.h"
#include "texts/localisation_manager.h"

COMPONENT(SelectorButtonGenerator)

void SelectorButtonGenerator::OnCreate() {
  if (GenerateOnStart) Generate(ButtonTexts, IsAlreadyTranslated, ActiveOnStart);
}

void SelectorButtonGenerator::Generate(const std::vector<std::string>& texts,
                                       const std::vector<int>& isTranslated,
                                       const std::vector<int>& activeOnStart) {
  for (const Ref<SelectorButtonBit>& bit : std::exchange(mBits, {})) Destroy(bit->Owner());
  mPressedOrder.clear();
  mWidth = 0;
  for (size_t i = 0; i < texts.size(); ++i) {
    const auto isSet = [i](const std::vector<int>& flags) { return i < flags.size() && flags[i]; };
    const int index = static_cast<int>(i);
    // Flags beyond the maximum are ignored: with a maximum of 1 and the flags 1, 1 only the first
    // piece starts pressed. The minimum isn't applied here.
    if (isSet(activeOnStart) && NumCurrentlyPressed() < MaxConcurrentSelected) mPressedOrder.push_back(index);
    const Ref bit = mBits.emplace_back(ButtonBit->Build(Owner())->Get<SelectorButtonBit>());
    bit->Owner()->SetLocalPosition(mWidth, 0, 0);
    bit->Pressed.Add(this, [this, index] { OnSelectAction(index); });
    mWidth += bit->Init(LocalisationManager::TranslateUnless(isSet(isTranslated), texts[i]), i == 0,
                        i + 1 == texts.size());
  }
  UpdateAllButtons();
}

bool SelectorButtonGenerator::IsPressed(int index) const {
  return IsAmong(index, mPressedOrder);
}

bool SelectorButtonGenerator::OnSelectAction(int index) {
  const bool presses = !IsPressed(index);
  // With a minimum of 1, a tap on the only pressed piece changes nothing and raises no event.
  if (!presses && NumCurrentlyPressed() <= MinConcurrentSelected) return false;
  if (presses)
    mPressedOrder.push_back(index);
  else
    std::erase(mPressedOrder, index);
  // The oldest press makes room: with a maximum of 1 and piece 0 pressed, a press on 2 makes the
  // order 0, 2 and then drops 0.
  if (NumCurrentlyPressed() > MaxConcurrentSelected) mPressedOrder.erase(mPressedOrder.begin());
  // Comes before the event, so that listeners find the row already up to date.
  UpdateAllButtons();
  OnOptionSelected(index, presses);
  return true;
}

void SelectorButtonGenerator::UpdateAllButtons() {
  int index = 0;
  for (const Ref<SelectorButtonBit>& bit : mBits) {
    // A piece also draws the join to its right neighbour, so one press can change two pieces. The
    // last piece asks for an index past the row, but shows no join.
    bit->UpdateGraphics(IsPressed(index), IsPressed(index + 1));
    ++index;
  }
}
