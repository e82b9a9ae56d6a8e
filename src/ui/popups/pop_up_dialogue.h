// What the player sees of a popup: it fills its template from the record, and turns presses into the record's
// actions. Templates in content/templates/PopUpTemplates start from Base.json and say only what is their own;
// every part of them but the window may be missing.
#pragma once

#include <memory>

#include "engine/object/component.h"
#include "ui/popups/pop_up.h"

class Button;
class ButtonChooser;
class DummyTextButton;
class Sprite;
class TextSprite;
class WindowPaneBatched;

class PopUpDialogue : public Component {
 public:
  virtual void Setup(std::shared_ptr<const PopUp> popUp);
  void Hide();  // it is about to go

  const PopUp* Record() const { return popup.get(); }
  PopUpID GetPopUpID() const { return popup ? popup->ID : PopUpID::Invalid; }
  bool HasConfirmButton() const { return !popup->ConfirmText.empty(); }
  bool HasCancelButton() const { return !popup->CancelText.empty(); }

  // For what explains the screen behind it.
  void DisableOutsideClickArea();  // presses beside the window reach the screen
  void DisableBackground();

  // ---- Its buttons
  void OnConfirm();
  void OnCancel();
  void OnShareButton();
  virtual void OnCloseButton();

 protected:
  void OnStart() override { OnFrame(); }
  void OnFrame() override;  // the keys
  void DoButtonAction(const PopUpButtonAction& action, bool closes);
  void FitBody();  // to the room that the template has for it
  // Builds it, with this label; hidden without one.
  static void SetupButton(DummyTextButton* button, const TextId& text, bool isTranslated);

  Ref<TextSprite> Title, BodyText;
  OptionalRef<TextSprite> CaptionText, FacebookBonus, TwitterBonus;
  Ref<DummyTextButton> CancelButton, ConfirmButton;
  OptionalRef<DummyTextButton> SocialButton;
  Ref<SceneObject> ButtonHolder;
  OptionalRef<SceneObject> SocialButtonExtras;
  Ref<Button> CloseButton;
  OptionalRef<Button> FacebookButton, TwitterButton;
  Ref<Button> StopOutsideClicksObject;  // takes all presses beside the window
  Ref<Sprite> BackgroundObject;
  OptionalRef<Sprite> Image;
  Ref<WindowPaneBatched> WindowPane;
  bool ShouldCentreButtons = false;  // one button alone stands in the middle
  bool PositionsReactToNoSocial = false;
  Vector3 NoSocialButtonPos{0}, NoSocialBodyPos{0};
  bool ForceTitleUppercase = true;
  float TitleWidth = 0, BodyHeight = 0;  // what needs more room gets smaller letters; 0 for any size
  bool ShrinksToBody = false;            // the window loses the height that a short text leaves empty

  std::shared_ptr<const PopUp> popup;

 private:
  bool IsOnScreen() const;  // and not replaced since the press
  void CheckForButton();
  void SetupTexts();
  void ShrinkToBody();
  void SetupButtons();
  void SetupSocial();
  void SetupPicture();
  void OfferButtonsToKeys();
  void FollowEnter();
  void FollowBackKey();
  const ButtonDetails* ChoiceThatSaysNo() const;  // null without one

  Ref<ButtonChooser> Chooser;

  double mShownAt = 0;
  bool mIsChecked = false;

  FIELDS(Component, Title, BodyText, CaptionText, FacebookBonus, TwitterBonus, CancelButton, ConfirmButton,
         SocialButton, SocialButtonExtras, ButtonHolder, FacebookButton, TwitterButton, CloseButton,
         StopOutsideClicksObject, Image, BackgroundObject, WindowPane, ShouldCentreButtons,
         PositionsReactToNoSocial, NoSocialButtonPos, NoSocialBodyPos, ForceTitleUppercase, TitleWidth,
         BodyHeight, ShrinksToBody, Chooser)
  METHODS(Component, OnConfirm, OnCancel, OnShareButton, OnCloseButton)
};

// Beside the dialogue, on templates that need more of the record than it shows itself. It is filled first.
class PopUpPart : public Component {
 public:
  virtual void Setup(const PopUp& popUp) = 0;
};

// "One moment, please": it has no buttons, and stays until whoever showed it removes it.
class PopUpWaitSpinner : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  Ref<SceneObject> LoadingSpinner;

  FIELDS(PopUpDialogue, LoadingSpinner)
};

// Stretches what darkens the screen behind a popup over all of it, and somewhat further.
class PopUpBackgroundScale : public Component {
 private:
  void OnCreate() override;
  void Cover();
};
