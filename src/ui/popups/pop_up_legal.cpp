#include "ui/popups/pop_up_legal.h"

#include "engine/kit/text_sprite.h"
#include "platform/base_platform.h"
#include "ui/controls/dummy_text_button.h"

COMPONENT(PopUpLegal)

void PopUpLegal::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  if (BodyText && popup->BodyTextSize > 0) {
    BodyText->CharacterSize = popup->BodyTextSize;
    FitBody();
  }
  SetupButton(PrivacyPolicyButton, "TEXT_LEGAL_PRIVACYPOLICY", false);
  SetupButton(TermsOfServiceButton, "TEXT_LEGAL_TERMSOFSERVICE", false);
}

void PopUpLegal::OnPrivacyPolicy() {
  BasePlatform::ActivePlatform().OpenURL(popup->PrivacyPolicyURL);
}
void PopUpLegal::OnTermsOfService() {
  BasePlatform::ActivePlatform().OpenURL(popup->TermsOfServiceURL);
}
