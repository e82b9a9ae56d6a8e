/*
 * Adds buttons for two legal pages to the common dialogue, and a variant with its own title style,
 * a subtitle and a sound on closing.
 */
#include "ui/popups/pop_up_legal.h"

#include "audio/audio_manager.h"
#include "engine/kit/text_sprite.h"
#include "platform/base_platform.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"

COMPONENT(PopUpLegal)
COMPONENT(PopUpLegalMigration)

void PopUpLegal::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  // After the common setup, so this size replaces the one chosen by language, and the body has to
  // be fitted again.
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

void PopUpLegalMigration::Setup(std::shared_ptr<const PopUp> popUp) {
  // Has to come before the setup, which reads it when it fills the title.
  ForceTitleUppercase = false;
  PopUpLegal::Setup(std::move(popUp));
  if (Title) Title->CharacterSize = 0.18f;
  if (!SubTitleText) return;
  SubTitleText->Owner()->SetActive(true);
  SubTitleText->Text = LocalisationManager::Translate("TEXT_LEGAL_MIGRATION_SUBTITLE");
  SubTitleText->CharacterSize = 0.14f;
}

void PopUpLegalMigration::OnCloseButton() {
  // This may end the popup, so nothing after it reads the record.
  PopUpLegal::OnCloseButton();
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
}
