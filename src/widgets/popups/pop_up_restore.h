// Asks which game to keep: the one on this computer, on the left, or the server's. The record's cancelling
// action keeps the first, and its confirming one takes the second. The other side asks whether he is sure.
#pragma once

#include "engine/base/date_time.h"
#include "ui/popups/pop_up_dialogue.h"

class ProfileDescription : public Component {
 public:
  static std::string ShortDate(DateTime date, std::string locale);  // as "de_DE" writes it

  void Setup(const PlayerProfile& profile);
  bool IsNewGame() const { return mIsNewGame; }
  bool IsAsking() const { return Confirmation->ActiveFlag(); }
  void AskWhetherSure(const TextId& question);  // in the place of its summary
  void ShowSummary();
  void SetButtonText(const TextId& text);
  void SetHighlighted(bool highlighted);

 private:
  Ref<SceneObject> Description, Confirmation;
  Ref<TextSprite> ProfileTitle, ProfileLastPlayed, ProfileLevel, ProfileCarsOwned, ProfileGold, ProfileCash,
      ConfirmationText;
  Ref<Sprite> ProgressBar, Highlight;
  Ref<DummyTextButton> RestoreButton, CancelRestoreButton;

  bool mIsNewGame = false;

  FIELDS(Component, Description, Confirmation, ProfileTitle, ProfileLastPlayed, ProfileLevel,
         ProfileCarsOwned, ProfileGold, ProfileCash, ConfirmationText, ProgressBar, Highlight, RestoreButton,
         CancelRestoreButton)
};

class PopUpRestore : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

  void SelectedLeft() { SelectedSide(*descriptionLeft, *descriptionRight, popup->CancelAction); }
  void SelectedRight() { SelectedSide(*descriptionRight, *descriptionLeft, popup->ConfirmAction); }

 private:
  void OnFrame() override;
  void SelectedSide(ProfileDescription& selected, ProfileDescription& other, const PopUpButtonAction& keep);

  Ref<ProfileDescription> descriptionLeft, descriptionRight;

  int mChosenSide = 0;  // by the arrows, -1 or 1: Enter alone must not throw a game away

  FIELDS(PopUpDialogue, descriptionLeft, descriptionRight)
  METHODS(PopUpDialogue, SelectedLeft, SelectedRight)
};
