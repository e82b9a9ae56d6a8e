/*
 * Splits a given width between two arrows and a background, and turns steps into a rounded number
 * or an index into a list of texts. Each Init runs SetUp first, so the target and its method are
 * in place before the first value is set. The number tells its owner from Step alone; the list
 * does so whenever a text is chosen, the first one in Init included.
 */
#include "ui/controls/value_selectors.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/number_format.h"

COMPONENT(ArrowSelector)
COMPONENT(RuntimeNumberChangerButton)
COMPONENT(RuntimeTextListButton)

void ArrowSelector::SetUp(float width, Component* target, std::string method) {
  // The arrows keep their widths and the background takes the rest: 300 with arrows of 40 leaves
  // 220, so the arrows go to -110 and 110. UpButton's width counts without its sign, so a negative
  // one takes up room as well.
  const float background = width - DownButton->Width() - std::fabs(UpButton->Width());
  CentralBackground->SetSize(background, CentralBackground->Height());
  SceneObjectHelper::SetLocalX(DownButton->Owner(), -background / 2);
  SceneObjectHelper::SetLocalX(UpButton->Owner(), background / 2);
  mTarget = target;
  mMethod = std::move(method);
}

void ArrowSelector::PressArrow(int direction) {
  (direction > 0 ? UpButton : DownButton)->Click();
}

void ArrowSelector::TellOwner() {
  if (mTarget) mTarget->CallAfter(0, mMethod);
}

Vector2 ArrowSelector::Size() const {
  return {CentralBackground->Width() + DownButton->Width() + std::fabs(UpButton->Width()),
          CentralBackground->Height()};
}

void ArrowSelector::AdjustToBe(State state) {
  const bool shown = state != State::Pressed && state != State::Hidden;
  for (const Component* part :
       std::initializer_list<const Component*>{DownButton, UpButton, CentralBackground, CurrentText})
    part->Owner()->SetActive(shown);
}

// ---- Numbers

void RuntimeNumberChangerButton::Init(Component* target, const std::string& method, float width, float min,
                                      float max, int decimalPlaces) {
  SetUp(width, target, method);
  mDecimalPlaces = decimalPlaces;
  DownButton->Repeats = UpButton->Repeats = true;
  ResetRange(max - min * 0.5f, min, max);
}

void RuntimeNumberChangerButton::SetCurrentValue(float value) {
  // The rounded value is kept, not just shown, so steps start from what the player reads.
  mValue = RoundTo(Clamp(value, mMin, mMax), mDecimalPlaces);
  CurrentText->Text = NumberFormat::Float("n" + std::to_string(mDecimalPlaces), mValue);
}

void RuntimeNumberChangerButton::ResetRange(float current, float min, float max) {
  mMin = min;
  mMax = max;
  SetCurrentValue(current);
}

void RuntimeNumberChangerButton::Step(float direction) {
  // One unit of the last decimal place: 2 places give 0.01, none gives 1. At a bound the value
  // stays, yet the owner is still told.
  SetCurrentValue(mValue + direction * std::pow(10.0f, -static_cast<float>(mDecimalPlaces)));
  TellOwner();
}

// ---- Texts

void RuntimeTextListButton::Init(Component* target, const std::string& method, float width,
                                 std::vector<std::string> values) {
  SetUp(width, target, method);
  ResetList(std::move(values));
}

void RuntimeTextListButton::ResetList(std::vector<std::string> values) {
  // An empty list leaves the former texts, index and display as they are.
  if (values.empty()) return;
  mValues = std::move(values);
  SetCurrentIndex(0);
}

void RuntimeTextListButton::SetCurrentIndex(int index) {
  const int count = static_cast<int>(mValues.size());
  if (count == 0) return;
  // Goes round by one length: of 4 texts, 4 becomes 0 and -1 becomes 3.
  if (index >= count) index -= count;
  if (index < 0) index += count;
  mIndex = index;
  if (index >= 0 && index < count) {
    // mIndex is already the new one here, so the owner can read it through IndexOfCurrentValue.
    TellOwner();
    CurrentText->Text = mValues[static_cast<size_t>(index)];
  }
  // The left arrow is off at the first text and the right one at the last; with a single text both
  // are.
  SetButtonsEnabled(index > 0, index >= 0 && index < MaxIndex());
}

void RuntimeTextListButton::SetButtonsEnabled(bool left, bool right) {
  DownButton->SetDisabled(!left);
  UpButton->SetDisabled(!right);
}
