// The terms of the game and its privacy policy, with the pages on which they stand: to be accepted before the
// first race, and again when they have changed.
#pragma once

#include "ui/popups/pop_up_dialogue.h"

class PopUpLegal : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

  // They open the pages; the popup stays.
  void OnPrivacyPolicy();
  void OnTermsOfService();

 protected:
  Ref<DummyTextButton> PrivacyPolicyButton, TermsOfServiceButton;

  FIELDS(PopUpDialogue, PrivacyPolicyButton, TermsOfServiceButton)
  METHODS(PopUpDialogue, OnPrivacyPolicy, OnTermsOfService)
};

// News that the terms are about to change. There is nothing to accept yet.
class PopUpLegalMigration : public PopUpLegal {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;
  void OnCloseButton() override;

 private:
  Ref<TextSprite> SubTitleText;

  FIELDS(PopUpLegal, SubTitleText)
};
