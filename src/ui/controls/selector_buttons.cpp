/*
 * Builds a row of joined toggle buttons from texts and keeps how many are pressed within a minimum
 * and a maximum. Generate makes one bit per text and sets them side by side; a press on a bit
 * comes back to OnSelectAction with its index. That updates the pressed list, redraws the whole
 * row, since joins depend on neighbours, and then reports the change.
 */
#include "ui/controls/selector_buttons.h"

#include "engine/base/lists.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/scene_object_helper.h"

COMPONENT(SelectorButtonBit)
COMPONENT(SelectorButtonGenerator)

float SelectorButtonBit::Init(const std::string& text, bool isLeftEnd, bool isRightEnd) {
  mIsLeftEnd = isLeftEnd;
  mIsRightEnd = isRightEnd;
  Text->Text = text;
  // Leaves 0.04 on each side of the text: a text of 0.42 gives a width of 0.5, with the label's
  // middle at 0.25.
  const float width = SceneObjectHelper::To2DP(Text->Width() + 0.08f);
  MiddleNormal->SetWidth(width);
  MiddlePressed->SetWidth(width);
  for (const Ref<Sprite>& end :
       {RightNormal, RightPressed, JoinNormalNormal, JoinPressedPressed, JoinPressedNormal})
    end->Owner()->SetLocalPosition(width, 0, 0);
  SceneObjectHelper::SetLocalX(Text->Owner(), width / 2);
  Button->SetSize(width, MiddleNormal->Height());
  // How far along the next bit starts. The join's width is read before UpdateGraphics, which can
  // make it negative.
  return width + JoinPressedNormal->Width();
}

void SelectorButtonBit::UpdateGraphics(bool isPressed, bool isToRightPressed) {
  MiddleNormal->SetShown(!isPressed);
  MiddlePressed->SetShown(isPressed);
  LeftNormal->SetShown(mIsLeftEnd && !isPressed);
  LeftPressed->SetShown(mIsLeftEnd && isPressed);
  RightNormal->SetShown(mIsRightEnd && !isPressed);
  RightPressed->SetShown(mIsRightEnd && isPressed);
  // Each bit draws the join to its right, so a pair of neighbours shares one join, and the last
  // bit has a right end instead.
  JoinNormalNormal->SetShown(!mIsRightEnd && !isPressed && !isToRightPressed);
  JoinPressedPressed->SetShown(!mIsRightEnd && isPressed && isToRightPressed);
  JoinPressedNormal->SetShown(!mIsRightEnd && isPressed != isToRightPressed);
  // Mirrored when the neighbour is the pressed one.
  JoinPressedNormal->SetWidth(std::abs(JoinPressedNormal->Width()) * (isPressed ? 1 : -1));
  JoinPressedNormal->Anchor = isPressed ? AnchorPoint::MiddleLeft : AnchorPoint::MiddleRight;
}

void SelectorButtonGenerator::OnCreate() {
  if (GenerateOnStart) Generate(ButtonTexts, IsAlreadyTranslated, ActiveOnStart);
}

void SelectorButtonGenerator::Generate(const std::vector<std::string>& texts,
                                       const std::vector<int>& isTranslated,
                                       const std::vector<int>& activeOnStart) {
  for (const Ref<SelectorButtonBit>& bit : std::exchange(mBits, {})) Destroy(bit->Owner());
  // These are indices into the old row and would press unrelated buttons in the new one.
  mPressedOrder.clear();
  mWidth = 0;
  for (size_t i = 0; i < texts.size(); ++i) {
    // The flag lists may be shorter than the texts; a missing flag counts as not set.
    const auto isSet = [i](const std::vector<int>& flags) { return i < flags.size() && flags[i]; };
    const int index = static_cast<int>(i);
    // Flags beyond the maximum are ignored: with a maximum of 1, flags 1, 1, 0 press only the
    // first button. No OnOptionSelected is sent for these.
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
  // At the minimum a pressed button can't be released: with a minimum of 1, pressing the only
  // chosen one again changes nothing.
  if (!presses && NumCurrentlyPressed() <= MinConcurrentSelected) return false;
  if (presses)
    mPressedOrder.push_back(index);
  else
    std::erase(mPressedOrder, index);
  // The list runs from the oldest press to the newest, and the oldest gives way. With a maximum of
  // 2, pressing 1 after 0 and 2 leaves 2 and 1. OnOptionSelected names only the button just
  // pressed, not the one let go.
  if (NumCurrentlyPressed() > MaxConcurrentSelected) mPressedOrder.erase(mPressedOrder.begin());
  UpdateAllButtons();
  OnOptionSelected(index, presses);
  return true;
}

void SelectorButtonGenerator::UpdateAllButtons() {
  int index = 0;
  for (const Ref<SelectorButtonBit>& bit : mBits) {
    // For the last bit index + 1 is no button, but its joins are hidden anyway.
    bit->UpdateGraphics(IsPressed(index), IsPressed(index + 1));
    ++index;
  }
}
