/*
 * Fills the parts of a popup template from its record, and lets buttons, Enter and the back key
 * answer it. Setup goes in a fixed order: texts are fitted first, since shrinking the window
 * measures the body, and the pane is started only once its height is settled. Presses and keys
 * meet in DoButtonAction, which has PopUpManager close the popup where asked, and runs the action
 * from the record. Before that the handlers check that the manager still shows this very dialogue,
 * so a late press can't answer for a popup that has been replaced.
 */
#include "ui/popups/pop_up_dialogue.h"

#include <algorithm>

#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/base/log.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "handover/identity.h"
#include "texts/localisation_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/cameras/gui_camera.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/popups/pop_up_multiple_choice.h"

COMPONENT(PopUpDialogue)
COMPONENT(PopUpWaitSpinner)
COMPONENT(PopUpBackgroundScale)

namespace {

using State = BaseRuntimeControl::State;

// Switches the object that holds the part, not the part alone. A part that the template lacks is
// passed over.
void SetActive(Component* part, bool active) {
  if (part) part->Owner()->SetActive(active);
}

}  // namespace

void PopUpDialogue::Setup(std::shared_ptr<const PopUp> popUp) {
  popup = std::move(popUp);
  mShownAt = Time::RealNow();
  SetupTexts();
  // Only after SetupTexts, because it measures the body at its final letter size.
  if (ShrinksToBody) ShrinkToBody();
  SetupButtons();
  SetupSocial();
  SetActive(CloseButton, popup->hasCloseButton);
  SetupPicture();
  // The height of the pane is final by now, for ShrinkToBody has run.
  WindowPane->Init();
  // Last, because the buttons are sorted by their places, which SetupButtons and SetupSocial may
  // change.
  if (Chooser) OfferButtonsToKeys();
}

void PopUpDialogue::SetupTexts() {
  if (Title) {
    const std::string title =
        LocalisationManager::TranslateUnless(popup->TitleAlreadyTranslated, popup->Title);
    Title->Text = ForceTitleUppercase ? ToUpper(title) : title;
    if (TitleWidth > 0) LocalisationManager::AdjustText(*Title, TitleWidth);
  }
  if (!BodyText) return;
  BodyText->Text = LocalisationManager::TranslateUnless(popup->BodyAlreadyTranslated, popup->BodyText);
  // A language without an entry keeps the size of the template. FitBody comes after this and may
  // still make the letters smaller.
  const auto size = popup->BodyTextSizeOverride.find(LocalisationManager::GetSystemLanguage());
  if (size != popup->BodyTextSizeOverride.end()) BodyText->CharacterSize = size->second;
  FitBody();
}

// Takes 5% off the letters until the text fits, so 0.2 becomes 0.19, then 0.1805. The limit is
// checked before each step, so the last one can end slightly below 0.08, and a text that is still
// too tall then stays so.
void PopUpDialogue::FitBody() {
  constexpr float kSmallest = 0.08f;
  while (BodyHeight > 0 && BodyText->Height() > BodyHeight && BodyText->CharacterSize > kSmallest)
    BodyText->CharacterSize *= 0.95f;
}

// Takes the unused height away from above and below in equal parts. With a BodyHeight of 2 and a
// text 1.2 high, 0.6 is left after the margin: the title goes down by 0.3, the buttons go up by
// 0.3, and the window loses 0.6. A text that fills its room gives 0, and nothing moves.
void PopUpDialogue::ShrinkToBody() {
  constexpr float kAroundText = 0.2f;
  const float half =
      SceneObjectHelper::To2DP(std::max(0.0f, BodyHeight - BodyText->Height() - kAroundText) / 2);
  const auto lift = [](SceneObject* part, float by) {
    SceneObjectHelper::SetLocalY(part, part->LocalPosition().y + by);
  };
  for (SceneObject* part : {WindowPane->Owner(), Title->Owner(), CloseButton->Owner()}) lift(part, -half);
  lift(ButtonHolder, half);
  WindowPane->Height -= 2 * half;
}

void PopUpDialogue::SetupButton(DummyTextButton* button, const TextId& text, bool isTranslated) {
  if (!button) return;
  button->ForceAwake();
  if (text.empty()) return button->SetCurrentState(State::Hidden);
  button->SetText(text, isTranslated, true);
  constexpr float kEdges = 0.2f;
  // The label gets the width of the button less 0.2, so a button 1.2 wide leaves 1.0 for its text.
  if (TextSprite* label = button->GetTextSprite())
    LocalisationManager::AdjustText(*label, button->Width - kEdges);
}

void PopUpDialogue::SetupButtons() {
  // A button takes its width when it is built, so what stands alone is made wider first.
  const bool centres = ShouldCentreButtons && CancelButton && ConfirmButton;
  // Confirm stands alone: it goes to the middle and grows to 1.4 times its width, before rounding.
  if (centres && popup->CancelText.empty()) {
    SceneObjectHelper::SetLocalX(ConfirmButton->Owner(), 0);
    ConfirmButton->Width = ResolutionManager::RoundToPointMultiple(ConfirmButton->Width * 1.4f, 4);
  }
  // Cancel alone goes to the middle too, but keeps its width.
  if (centres && popup->ConfirmText.empty()) SceneObjectHelper::SetLocalX(CancelButton->Owner(), 0);
  SetupButton(CancelButton, popup->CancelText, popup->CancelTextAlreadyTranslated);
  SetupButton(ConfirmButton, popup->ConfirmText, popup->ConfirmTextAlreadyTranslated);
}

void PopUpDialogue::SetupSocial() {
  if (SocialButton) SocialButton->ForceAwake();
  // Without a social action the button and its extras go, and a template that asks for it gets
  // other places for its buttons and body.
  if (!popup->SocialAction) {
    if (SocialButton) SocialButton->SetCurrentState(State::Hidden);
    if (SocialButtonExtras) SocialButtonExtras->SetActive(false);
    if (PositionsReactToNoSocial && ButtonHolder) ButtonHolder->SetLocalPosition(NoSocialButtonPos);
    if (PositionsReactToNoSocial && BodyText) BodyText->Owner()->SetLocalPosition(NoSocialBodyPos);
  }
  if (TwitterButton && !Ask::IsTwitterSupported()) TwitterButton->SetDisabled(true);
  if (FacebookButton && Ask::IsFacebookDisabled()) FacebookButton->SetDisabled(true);
  if (TwitterBonus) TwitterBonus->Text = popup->TwitterRewardText;
  if (FacebookBonus) FacebookBonus->Text = popup->FacebookRewardText;
}

void PopUpDialogue::SetupPicture() {
  if (!Image || !Image->Owner()->ActiveFlag() || !popup->Graphic) return;
  // A 0 in the record keeps that side of the sprite as it is. The old size is read before the new
  // picture is set.
  Image->SetSize(popup->ImageWidth != 0 ? popup->ImageWidth : Image->Width(),
                 popup->ImageHeight != 0 ? popup->ImageHeight : Image->Height());
  Image->Picture = popup->Graphic;
  if (!CaptionText) return;
  CaptionText->Text = ToUpper(LocalisationManager::TranslateUnless(false, popup->ImageCaption));
  SetActive(CaptionText, !popup->ImageCaption.empty());  // with its plate
}

void PopUpDialogue::Hide() {
  if (WindowPane) WindowPane->Hide();
  Owner()->SetActive(false);
}

void PopUpDialogue::DisableOutsideClickArea() {
  SetActive(StopOutsideClicksObject, false);
}
void PopUpDialogue::DisableBackground() {
  SetActive(BackgroundObject, false);
}

// ---- Its buttons

bool PopUpDialogue::IsOnScreen() const {
  // There is no record until Setup has run. A popup that closes with a delay still counts as on
  // screen until the delay is over.
  return popup && PopUpManager::Instance()->PopUpScreenInstance() == this;
}

// The popup is gone before the action runs, which may show the next one.
void PopUpDialogue::DoButtonAction(const PopUpButtonAction& action, bool closes) {
  // This closes it as answered, so its kill action doesn't run. With DelayKillPopupByFrames set,
  // the popup is still there while the action below runs.
  if (closes && IsOnScreen()) PopUpManager::Instance()->DefaultButtonResponse();
  action();
}

void PopUpDialogue::OnConfirm() {
  // IsOnScreen has to come first, as HasConfirmButton reads the record without checking that there
  // is one.
  if (IsOnScreen() && HasConfirmButton()) DoButtonAction(popup->ConfirmAction, popup->CloseOnButtonPress);
}
void PopUpDialogue::OnCancel() {
  if (IsOnScreen() && HasCancelButton()) DoButtonAction(popup->CancelAction, popup->CloseOnButtonPress);
}
void PopUpDialogue::OnShareButton() {
  if (IsOnScreen()) DoButtonAction(popup->SocialAction, false);
}
void PopUpDialogue::OnCloseButton() {
  if (!IsOnScreen() || !popup->CloseAction) return;
  // This one runs while the popup still stands. If it brings up another popup, the check in
  // DoButtonAction keeps that one from being closed by the next line.
  DoButtonAction(popup->CloseActionHACKFORBILLBOARDMAP, false);
  DoButtonAction(popup->CloseAction, popup->CloseOnButtonPress);
}

// ---- The keys

// Enter confirms, unless that costs gold or a car's price: then it first shows where it stands, which is on the no.
void PopUpDialogue::OfferButtonsToKeys() {
  std::vector<Ref<DummyTextButton>> buttons = {CancelButton, ConfirmButton};
  Ref<DummyTextButton> chosen = HasConfirmButton() && !popup->SpendsGold ? ConfirmButton : CancelButton;
  if (const Ref choice = Get<PopUpMultipleChoice>(); choice && !popup->Buttons.empty()) {
    buttons = choice->Offered();
    // Offered() has the order of the record, so the distance from the start of its list is the
    // index of the button: the third choice gives 2. Without a no, the first is chosen.
    const ButtonDetails* no = popup->SpendsGold ? ChoiceThatSaysNo() : nullptr;
    chosen = buttons[no ? static_cast<size_t>(no - popup->Buttons.data()) : 0];
  }
  // Missing buttons have to go before the sort, which asks each one for its place.
  std::erase(buttons, nullptr);
  // The height is negated so that higher rows come first: y 1 gives -1, which sorts before the 0
  // of y 0. Within a row the smaller x comes first.
  std::ranges::sort(buttons, {}, [](const Ref<DummyTextButton>& button) {  // rows from the top
    const Vector3 place = button->Owner()->Position();
    return std::pair(-place.y, place.x);
  });
  // Looked up only now, since the sort may have moved the chosen button.
  Chooser->Offer(buttons, static_cast<size_t>(std::ranges::find(buttons, chosen) - buttons.begin()),
                 popup->SpendsGold);
}

// The result points into the list of the record, so it is good only as long as the record is.
const ButtonDetails* PopUpDialogue::ChoiceThatSaysNo() const {
  const auto no = std::ranges::find_if(popup->Buttons, &ButtonDetails::SaysNo);
  return no == popup->Buttons.end() ? nullptr : &*no;
}

// Asked anew before each step, because the step before may have closed this popup or shown
// another.
void PopUpDialogue::OnFrame() {
  if (IsOnScreen()) FollowEnter();
  if (IsOnScreen()) FollowBackKey();
  if (IsOnScreen() && !mIsChecked) CheckForButton();
}

// One without a way out locks the game for good. Some buttons take a moment to come.
void PopUpDialogue::CheckForButton() {
  constexpr double kSecondsToCome = 1;
  if (Time::RealNow() < mShownAt + kSecondsToCome) return;
  // Set before the search, so a popup is examined, and reported, at most once.
  mIsChecked = true;
  // The area that stops presses beside the window is a Button as well, but doesn't count as a way
  // out.
  const bool hasButton = (popup->hasCloseButton && popup->CloseAction) ||
                         std::ranges::any_of(Owner()->GetAllBelow<Button>(), [this](const Button* button) {
                           return StopOutsideClicksObject != button;
                         });
  if (!hasButton && !popup->Stays)
    LogError("Nobody can close this, for it has no button: {0}", popup->ToString());
}

// A press that was meant for what came before the popup answers nothing. The other buttons hear it themselves.
void PopUpDialogue::FollowEnter() {
  constexpr double kSecondsToNotice = 0.2;
  const bool isTooSoon = Time::RealNow() < mShownAt + kSecondsToNotice;
  const bool onlyCloses =
      popup->hasCloseButton && !HasConfirmButton() && !HasCancelButton() && popup->Buttons.empty();
  // For a popup shown at 10.0, Enter at 10.1 is taken here and dropped. At 10.3 it closes a popup
  // that has only its close button, and isn't taken here if there are other buttons.
  if ((!isTooSoon && !onlyCloses) || !DeskKeys::TakeEnter(InputOwner::PopUp) || isTooSoon) return;
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  OnCloseButton();
}

void PopUpDialogue::FollowBackKey() {
  const ButtonDetails* no = ChoiceThatSaysNo();
  const bool closes = popup->hasCloseButton;
  const bool answers = closes || (popup->AllowBackButton && (no || HasCancelButton() || HasConfirmButton()));
  // Confirm is the last resort, when nothing else could answer. If that would spend gold, the key
  // does nothing.
  const bool confirms = !closes && !no && !HasCancelButton();
  if (!answers || (confirms && popup->SpendsGold) || !DeskKeys::BackButtonPressed(InputOwner::PopUp)) return;
  AudioManager::PlaySound(confirms ? AudioEvent::Frontend_Forward : AudioEvent::Frontend_Back);
  // The mildest answer wins: the close button, then the choice that says no, then cancel, then
  // confirm. The action of the choice is copied, as running it may end this popup.
  if (closes)
    OnCloseButton();
  else if (no)
    DoButtonAction(PopUpButtonAction(no->Action), false);
  else if (HasCancelButton())
    OnCancel();
  else
    OnConfirm();
}

// ---- Parts of templates

void PopUpWaitSpinner::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  if (LoadingSpinner) LoadingSpinner->SetActive(true);
}

void PopUpBackgroundScale::OnCreate() {
  // Once now, and again whenever the screen changes its size.
  Cover();
  Screen::Resized.Add(this, &PopUpBackgroundScale::Cover);
}
void PopUpBackgroundScale::Cover() {
  constexpr float kBeyondTheEdges = 1.1f;
  // A screen 16 wide gives an x scale of 17.6; the depth keeps its scale.
  Owner()->SetLocalScale({GUICamera::ScreenWorldWidth() * kBeyondTheEdges,
                          GUICamera::ScreenWorldHeight() * kBeyondTheEdges, Owner()->LocalScale().z});
}
