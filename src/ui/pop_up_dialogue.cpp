/*
 * Turns a PopUp into what is seen, and the player's answer into the popup's actions. Setup stores
 * the popup and then fills texts, buttons, social parts and picture, skipping an absent title,
 * body or button. A press reaches an action only while PopUpManager counts this dialogue as the
 * one on screen, so a late press on an old one does nothing. The back button is watched each frame
 * and leads to the same handlers as the buttons. A variant adds a spinner, and a separate
 * component keeps a background covering the screen.
 */
#include "ui/pop_up_dialogue.h"

#include "core/localisation_manager.h"
#include "engine/app/screen.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "guidance/crew_chatter.h"
#include "race_presentation/audio_manager.h"
#include "race_presentation/input_manager.h"
#include "screens/career/crew_leader_graphic.h"
#include "social/social_controller.h"
#include "ui/gui_camera.h"
#include "ui/pop_up_manager.h"
#include "ui/resolution_manager.h"
#include "ui/scene_object_helper.h"
#include "ui/widgets/dummy_text_button.h"
#include "ui/widgets/window_pane_batched.h"

COMPONENT(PopUpDialogue)
COMPONENT(PopUpWaitSpinner)
COMPONENT(PopUpBackgroundScale)

namespace {

using State = BaseRuntimeControl::State;

std::string TextOf(const TextId& text, bool isTranslated) {
  // An empty text stays empty rather than being looked up, and finished text passes through as it
  // is.
  return text.empty() || isTranslated ? std::string(text) : LocalisationManager::Translate(text);
}

void SetActive(Component* part, bool active) {
  if (part) part->Owner()->SetActive(active);
}

}  // namespace

void PopUpDialogue::Setup(std::shared_ptr<const PopUp> popUp) {
  // Set first, since the steps below read it.
  popup = std::move(popUp);
  SetupTexts();
  SetupButtons();
  SetupSocial();
  SetActive(CloseButton, popup->hasCloseButton);
  SetupPicture();
  WindowPane->Init();
}

void PopUpDialogue::SetupTexts() {
  if (Title) {
    const std::string title = TextOf(popup->Title, popup->TitleAlreadyTranslated);
    Title->Text = ForceTitleUppercase ? ToUpper(title) : title;
    if (TitleWidth > 0) LocalisationManager::AdjustText(*Title, TitleWidth);
  }
  if (!BodyText) return;
  BodyText->Text = TextOf(popup->BodyText, popup->BodyAlreadyTranslated);
  // A size given for the language is applied before FitBody, which shrinks from there.
  const auto size = popup->BodyTextSizeOverride.find(LocalisationManager::GetSystemLanguage());
  if (size != popup->BodyTextSizeOverride.end()) BodyText->CharacterSize = size->second;
  FitBody();
}

void PopUpDialogue::FitBody() {
  constexpr float kSmallest = 0.08f;
  // Shrinks by a twentieth at a time. Text of size 0.1 that never fits stops after five rounds at
  // about 0.077, the first size not above kSmallest; a BodyHeight of 0 turns this off.
  while (BodyHeight > 0 && BodyText->Height() > BodyHeight && BodyText->CharacterSize > kSmallest)
    BodyText->CharacterSize *= 0.95f;
}

void PopUpDialogue::SetupButton(DummyTextButton* button, const TextId& text, bool isTranslated) {
  if (!button) return;
  button->ForceAwake();
  // Leaving its text empty is how a popup does without a button.
  if (text.empty()) return button->SetCurrentState(State::Hidden);
  button->SetText(text, isTranslated, true);
  constexpr float kEdges = 0.2f;
  // A button 1.2 wide leaves 1 for its label.
  if (TextSprite* label = button->GetTextSprite())
    LocalisationManager::AdjustText(*label, button->Width - kEdges);
}

void PopUpDialogue::SetupButtons() {
  // A button takes its width when it is built, so what stands alone is made wider first.
  const bool centres = ShouldCentreButtons && CancelButton && ConfirmButton;
  // A lone confirm button moves to the middle and is widened, from 1 to 1.4 before rounding; a
  // lone cancel button just moves.
  if (centres && popup->CancelText.empty()) {
    SceneObjectHelper::SetLocalX(ConfirmButton->Owner(), 0);
    ConfirmButton->Width = ResolutionManager::RoundToPointMultiple(ConfirmButton->Width * 1.4f, 4);
  }
  if (centres && popup->ConfirmText.empty()) SceneObjectHelper::SetLocalX(CancelButton->Owner(), 0);
  SetupButton(CancelButton, popup->CancelText, popup->CancelTextAlreadyTranslated);
  SetupButton(ConfirmButton, popup->ConfirmText, popup->ConfirmTextAlreadyTranslated);
}

void PopUpDialogue::SetupSocial() {
  if (SocialButton) SocialButton->ForceAwake();
  // The action decides whether the social button is seen; without one, the button holder and the
  // body can move to places of their own.
  if (!popup->SocialAction) {
    if (SocialButton) SocialButton->SetCurrentState(State::Hidden);
    if (SocialButtonExtras) SocialButtonExtras->SetActive(false);
    if (PositionsReactToNoSocial && ButtonHolder) ButtonHolder->SetLocalPosition(NoSocialButtonPos);
    if (PositionsReactToNoSocial && BodyText) BodyText->Owner()->SetLocalPosition(NoSocialBodyPos);
  }
  if (TwitterButton && !SocialController::TwitterSupported()) TwitterButton->SetDisabled(true);
  if (FacebookButton && SocialController::FacebookIsDisabled()) FacebookButton->SetDisabled(true);
  if (TwitterBonus) TwitterBonus->Text = popup->TwitterRewardText;
  if (FacebookBonus) FacebookBonus->Text = popup->FacebookRewardText;
}

void PopUpDialogue::SetupPicture() {
  if (LeaderGraphic) {
    // A leader's portrait takes the place of the picture, so Image and its caption are left alone.
    LeaderGraphic->LoadPortrait(popup->Graphic, nullptr);
    if (SceneObject* name = LeaderGraphic->Owner()->FindBelow("Name"))
      name->Get<TextSprite>()->Text = CrewChatter::GetLeaderName(popup->BossTier);
    return;
  }
  if (!Image || !popup->Graphic) return;
  // A 0 keeps the present size, for width and height separately.
  Image->SetSize(popup->ImageWidth != 0 ? popup->ImageWidth : Image->Width(),
                 popup->ImageHeight != 0 ? popup->ImageHeight : Image->Height());
  Image->Picture = popup->Graphic;
  if (!CaptionText) return;
  CaptionText->Text = ToUpper(TextOf(popup->ImageCaption, false));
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
  return popup && PopUpManager::Instance()->PopUpScreenInstance() == this;
}

// The popup is gone before the action runs, which may show the next one.
void PopUpDialogue::DoButtonAction(const PopUpButtonAction& action, bool closes) {
  // action is a reference into popup, which therefore has to outlive this call.
  if (closes && IsOnScreen()) PopUpManager::Instance()->DefaultButtonResponse();
  action();
}

void PopUpDialogue::OnConfirm() {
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
  // The first action runs with the popup still up; just the second may close it. Without a
  // CloseAction neither runs.
  DoButtonAction(popup->CloseActionHACKFORBILLBOARDMAP, false);
  DoButtonAction(popup->CloseAction, popup->CloseOnButtonPress);
}

void PopUpDialogue::OnFrame() {
  if (!IsOnScreen()) return;
  // A close button answers Back even where AllowBackButton is false. Otherwise Back cancels if
  // there is a cancel action, and confirms only where there is neither a cancel action nor a
  // cancel button; a popup with a cancel button but no action for it ignores Back.
  const bool closes = popup->hasCloseButton;
  const bool answers = popup->AllowBackButton && HasConfirmButton();
  const bool cancels = answers && HasCancelAction();
  const bool confirms = answers && !HasCancelAction() && !HasCancelButton();
  if (!(closes || cancels || confirms) || !BackButtonPressed()) return;
  AudioManager::Instance()->PlaySound(closes || cancels ? "Frontend/Back" : "Frontend/Forward");
  if (closes)
    OnCloseButton();
  else if (cancels)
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
  Cover();
  Screen::Resized.Add(this, &PopUpBackgroundScale::Cover);
}
void PopUpBackgroundScale::Cover() {
  // A screen 10 wide gives a scale of 11; the scale in z stays as it is.
  constexpr float kBeyondTheEdges = 1.1f;
  Owner()->SetLocalScale({GUICamera::ScreenWorldWidth() * kBeyondTheEdges,
                          GUICamera::ScreenWorldHeight() * kBeyondTheEdges, Owner()->LocalScale().z});
}
