/*
 * Lays out a price box as a cost, a plain text or an action. Each layout starts with ShowCentre,
 * which clears the title and the prices, then sets the buttons and callbacks, and ends by
 * recording its size for the discount labels. The blue button and the black ones exclude each
 * other, since setting up one colour hides the other. OnLateFrame then fits the pane to whatever
 * texts are showing, so a layout needn't size it.
 */
#include "widgets/panels/cost_container.h"

#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/controls/runtime_button.h"
#include "widgets/texts/fit_text.h"

COMPONENT(CostContainer)

namespace {

using State = CostContainer::State;

// Takes a text id, or a finished text when translated is true, and gives it in capitals either
// way.
std::string Heading(const std::string& text, bool translated) {
  return ToUpper(LocalisationManager::TranslateUnless(translated, text));
}

State StateOf(DummyTextButton* button) {
  // The button is woken before Runtime() is used, as a layout may be set before the button has
  // been active by itself.
  button->ForceAwake();
  return button->Runtime()->CurrentState();
}

// Also while the mouse holds it down.
bool CanBePressed(DummyTextButton* button) {
  return StateOf(button) == State::Active || StateOf(button) == State::Pressed;
}

void SetUp(DummyTextButton* button, State state, const std::string& text = "", bool translated = true) {
  constexpr float kTextSize = 0.14f, kMargins = 0.2f;
  button->ForceAwake();
  button->SetCurrentState(state);
  button->SetText(text, translated, true);
  // The size goes back to the full 0.14 before each adjustment, so that what an earlier, longer
  // text needed doesn't carry over to this one.
  button->GetTextSprite()->CharacterSize = kTextSize;
  LocalisationManager::AdjustText(*button->GetTextSprite(), button->Width - kMargins);
}

}  // namespace

// A screen may fill it before it is first active.
void CostContainer::OnCreate() {
  // None means that no layout has run yet. After one has, hiding the buttons here would undo it.
  if (mLastSize == SizeMode::None) SetUpBlackButtons("", State::Hidden, true);
}

void CostContainer::Show(bool show) {
  // The labels go off even when the box is being shown. mLabelIsOn and mLastSize are kept, so the
  // next SetupDiscountStickers can bring them back.
  Owner()->SetActive(show);
  discountLabelTop->Owner()->SetActive(false);
  discountLabelBottom->Owner()->SetActive(false);
}

// ---- Layouts

void CostContainer::ShowCentre(const std::string& text, Vector3 position) {
  // Hides the title, and below both prices, so a layout that wants them must call SetTitleText or
  // ShowPrices after this.
  uiTxtTitle->Owner()->SetActive(false);
  uiTxtCentre->Text = text;
  uiTxtCentre->Owner()->SetLocalPosition(position);
  ShowPrices(0, 0);
}

// Counts the lines of the centre text as it stands, so that text must be set first.
CostContainer::SizeMode CostContainer::SmallSize() const {
  return uiTxtCentre->LineCount() < 2 ? SizeMode::Small : SizeMode::SmallDoubleTitle;
}

void CostContainer::ShowPrices(int cash, int gold) {
  uiTxtCash->Owner()->SetActive(cash > 0);
  uiTxtGold->Owner()->SetActive(gold > 0);
  uiTxtCash->Text = CurrencyUtils::GetCashString(cash, false);
  uiTxtGold->Text = CurrencyUtils::GetGoldString(gold, false);
  // With two prices the gold one belongs to the bottom button and cash to the top one. Cash alone
  // moves to the gold text's place, because a single price uses the bottom button.
  uiTxtCash->Owner()->SetLocalPosition(gold > 0 ? Vector3(0) : uiTxtGold->Owner()->LocalPosition());
}

// With cash 500 and gold 10, the top button calls methodCash and the bottom one methodGold, with
// the "or" text in the centre and the heading as title. With cash 500 and gold 0, the heading
// takes the centre and the bottom button alone shows, calling methodCash. With both 0 that same
// button carries the "free" text.
void CostContainer::SetForCost(int cash, int gold, const std::string& title, Component* target,
                               const std::string& methodCash, const std::string& methodGold,
                               bool translateTitle) {
  const std::string heading = translateTitle ? Heading(title, false) : title;
  if (cash > 0 && gold > 0) {
    ShowCentre(LocalisationManager::Translate("TEXT_COST_BOX_OR"), uiTxtCentreOrPos);
    SetTitleText(heading, Vector3(0));
    SetUpBlackButtons("", State::Active, "", State::Active, true);
    // The method for the bottom button comes first, so gold stands before cash here.
    SetBlackButtonCallback(target, methodGold, methodCash);
    SetupDiscountStickers(SizeMode::Big);
  } else {
    ShowCentre(heading, uiTxtCentreOrPos);
    SetUpBlackButtons(cash > 0 || gold > 0 ? "" : "TEXT_COST_BOX_HEADING_FREE", State::Active, false);
    SetBlackButtonCallback(target, gold > 0 ? methodGold : methodCash);
    SetupDiscountStickers(SmallSize());
  }
  // Has to follow ShowCentre, which sets both prices to 0 and so hides them.
  ShowPrices(cash, gold);
}

void CostContainer::SetForText(const std::string& centre, bool translated, Vector3 offset) {
  ShowCentre(Heading(centre, translated), Vector3(0));
  // Several lines grow upwards, as the box does.
  const float half = std::min(uiTxtCentre->Height(), 2 * uiTxtCentre->LineHeight()) / 2;
  // A text's y is its lower edge, as OnLateFrame adds the height to it. Up to two line heights the
  // text is centred on the point; beyond that its lower edge stays one line height below, and
  // further lines reach up.
  uiTxtCentre->Owner()->SetLocalPosition(uiTxtCentreTextOnlyPos - Vector3(0, half, 0) + offset);
  SetUpBlackButtons("", State::Hidden, true);
  SetupDiscountStickers(SizeMode::Small);
}

void CostContainer::SetForAction(const std::string& title, bool titleTranslated,
                                 const std::string& buttonText, bool buttonTranslated, State state,
                                 Component* target, const std::string& method) {
  ShowCentre(Heading(title, titleTranslated), uiTxtCentreDeliverPos);
  SetUpBlueButton(buttonText, state, buttonTranslated);
  SetBlueButtonCallback(target, method);
  // Runs after ShowCentre, since SmallSize reads the new centre text.
  SetupDiscountStickers(SmallSize());
}

void CostContainer::SetForAction(const std::string& title, bool titleTranslated, const std::string& centre,
                                 bool centreTranslated, const std::string& buttonText, bool buttonTranslated,
                                 State state, Component* target, const std::string& method) {
  constexpr float kGap = 0.04f;
  // The shorter layout does most of the work, with the centre text passed as its title. It hides
  // the title text and records a small size, so both are set again below.
  SetForAction(centre, centreTranslated, buttonText, buttonTranslated, state, target, method);
  // The title goes 0.04 above the centre text, however tall that is. With the default positions
  // and a centre text 0.2 high, above is 0.25 + 0.2 + 0.04 = 0.49. The offset is then 0.01,
  // because SetTitleText adds the default 0.48 itself.
  const float above = uiTxtCentreDeliverPos.y + uiTxtCentre->Height() + kGap;
  SetTitleText(Heading(title, titleTranslated), {0, above - uiTxtTitleDefaultPos.y, 0});
  SetupDiscountStickers(SizeMode::Big);
}

void CostContainer::SetTitleText(const std::string& text, Vector3 offset) {
  uiTxtTitle->Owner()->SetActive(true);
  uiTxtTitle->Text = text;
  uiTxtTitle->Owner()->SetLocalPosition(uiTxtTitleDefaultPos + offset);
}

// The pane reaches just above the highest text, and prices fade with their buttons.
void CostContainer::OnLateFrame() {
  constexpr float kBottom = -0.52f, kLowestTop = -0.1f, kMargin = 0.1f;
  // Without any visible text the top stays at -0.1, which makes the pane 0.42 high.
  float top = kLowestTop;
  for (const TextSprite* text : {uiTxtTitle, uiTxtCentre})
    if (text->IsActive() && !text->Text.empty())
      top = std::max(top,
                     SceneObjectHelper::To2DP(text->Owner()->LocalPosition().y + text->Height() + kMargin));
  // The pane is built again when its height changes, not on every frame.
  if (Pane->Height != top - kBottom) {
    Pane->Height = top - kBottom;
    SceneObjectHelper::SetLocalY(Pane->Owner(), top);
    Pane->Init();
  }
  // Both prices take their alpha from the bottom button.
  uiTxtCash->Tint.A = uiTxtGold->Tint.A = StateOf(BlackButtonBot) == State::Disabled ? 0.4f : 1;
}

// ---- Labels

void CostContainer::ShowDiscountLabel(bool show) {
  mLabelIsOn = show;
  // Applying the last size again hides both labels, as mLabelIsOn is now false. Switching on
  // merely sets the flag.
  if (!show) SetupDiscountStickers(mLastSize);
}

void CostContainer::SetDiscountLabelText(const std::string& text, bool translated) {
  constexpr float kTextSize = 0.09f, kMargins = 0.08f;
  for (TextSprite* label : {labelTextTop, labelTextBottom}) {
    FitText(*label, Heading(text, translated), kTextSize, discountLabelTop->Width() - kMargins);
  }
}

void CostContainer::SetupDiscountStickers(SizeMode size) {
  mLastSize = size;
  // Big has a label at both buttons; Small and SmallDoubleTitle have the bottom one alone, as
  // their top button is hidden.
  discountLabelTop->Owner()->SetActive(mLabelIsOn && size == SizeMode::Big);
  discountLabelBottom->Owner()->SetActive(mLabelIsOn && size != SizeMode::None);
}

// ---- Buttons

void CostContainer::SetUpBlueButton(const std::string& text, State state, bool translated) {
  SetUp(BlueButton, state, text, translated);
  // Besides hiding the black buttons, this empties their texts.
  SetUp(BlackButtonTop, State::Hidden);
  SetUp(BlackButtonBot, State::Hidden);
}

void CostContainer::SetUpBlackButtons(const std::string& text, State state, bool translated) {
  SetUpBlackButtons(text, state, "", State::Hidden, translated);
}

void CostContainer::SetUpBlackButtons(const std::string& text, State state, const std::string& textTop,
                                      State stateTop, bool translated) {
  SetUp(BlueButton, State::Hidden);
  SetUp(BlackButtonBot, state, text, translated);
  SetUp(BlackButtonTop, stateTop, textTop, translated);
}

void CostContainer::SetBlueButtonCallback(Component* target, const std::string& method) {
  BlueButton->SetCallback(target, method);
}

void CostContainer::SetBlackButtonCallback(Component* target, const std::string& methodBottom) {
  BlackButtonBot->SetCallback(target, methodBottom);
}

void CostContainer::SetBlackButtonCallback(Component* target, const std::string& methodBottom,
                                           const std::string& methodTop) {
  BlackButtonBot->SetCallback(target, methodBottom);
  BlackButtonTop->SetCallback(target, methodTop);
}

// Touches just the buttons that are Active or Pressed, so a hidden one doesn't appear as a
// disabled one.
void CostContainer::DisableBlackButtons() {
  for (DummyTextButton* button : {BlackButtonTop, BlackButtonBot})
    if (CanBePressed(button)) button->SetCurrentState(State::Disabled);
}

void CostContainer::SetCostButtonState(State state) {
  for (DummyTextButton* button : {BlackButtonBot, BlackButtonTop, BlueButton})
    SetButtonStateSafe(button, state);
}

void CostContainer::SetButtonStateSafe(DummyTextButton* button, State state) {
  const State now = StateOf(button);
  // A highlighted button already takes presses in its own way, so a request for Active leaves its
  // highlight alone. Other states, such as Disabled, do replace it.
  if (now == State::Hidden || now == state || (now == State::Highlight && state == State::Active)) return;
  button->SetCurrentState(state);
}

// The order decides: with two prices the top button, cash, goes first; with one the top is hidden
// and the bottom is pressed; in an action layout the blue one is left. If none can be pressed,
// nothing happens.
void CostContainer::PressDefaultButton() {
  for (DummyTextButton* button : {BlackButtonTop, BlackButtonBot, BlueButton})
    if (CanBePressed(button)) return button->Press();
}
