/*
 * Turns a button of the HUD into a control that calls its method from OnLateFrame, and draws the
 * matching key on a cap. The cap is laid out once, in OnStart, from the action of the HUDButton
 * above it.
 */
#include "race_scene/hud/controls/hud_button.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "race_scene/hud/input_manager.h"
#include "texts/localisation_manager.h"

COMPONENT(HUDButton)
COMPONENT(HUDKeyCap)

namespace {

constexpr Key kArrows[] = {Key::UpArrow, Key::LeftArrow, Key::DownArrow,
                           Key::RightArrow};  // a quarter turn apart

bool HasFingerComeDown() {
  return std::ranges::any_of(Input::Touches(),
                             [](const Touch& touch) { return touch.Phase == TouchPhase::Began; });
}

}  // namespace

bool HUDButton::IsKeyHeld() const {
  const Ref<KeyMappings> keys = KeyMappings::IfThere();
  // COUNT stands for no key, so it must not reach GetKey.
  return keys && Action != KeyMappings::Action::COUNT && keys->GetKey(Action);
}

// A finger that slips off the button and back again holds it anew, but hasn't pressed it anew.
void HUDButton::OnLateFrame() {
  const bool isHeld = Get<Button>()->IsHeld();
  const bool isPressed = !std::exchange(mWasHeld, isHeld) && isHeld && HasFingerComeDown();
  if (WhileHeld ? isHeld : isPressed) ScriptWithMethodToInvoke->Call(MethodToInvoke);
}

void HUDKeyCap::OnStart() {
  const Ref<KeyMappings> keys = KeyMappings::IfThere();
  if (!keys) return Owner()->SetActive(false);
  const KeyMappings::Action action = Owner()->GetAbove<HUDButton>()->Action;
  const auto* arrow = std::ranges::find(kArrows, keys->GetMapping(action));
  const bool isArrow = arrow != std::end(kArrows);
  Arrow->Owner()->SetActive(isArrow);
  // Down is at place 2, which turns the picture by 180 degrees. A key that isn't an arrow gives
  // 360, on a picture that is switched off.
  Arrow->Owner()->SetLocalEuler({0, 0, 90 * static_cast<float>(arrow - kArrows)});
  Label->Text = isArrow ? "" : keys->GetMappingString(action);
  LocalisationManager::AdjustText(*Label, WidestLabel);

  // The ends take up half a cap of the label's width: a label of 0.3 and caps of 0.1 give 0.25,
  // but never less than the middle's own width.
  const float middle = std::max(Label->Width() - CapLeft->Width() / 2, CapMiddle->Width());
  CapMiddle->SetWidth(middle);
  CapLeft->Owner()->SetLocalPosition(-middle / 2, 0, 0);
  CapRight->Owner()->SetLocalPosition(middle / 2, 0, 0);
}
