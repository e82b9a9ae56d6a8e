// Announces online racing on the whole screen: the game's name fades away from a poster, and only after a
// moment may he close it.
#pragma once

#include "ui/popups/pop_up_dialogue.h"

class TemplatePlaceholder;

class PopUpMultiplayerBillboard : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;
  void OnCloseButton() override;

 private:
  void OnFrame() override;
  Routine ShowCloseButton();
  void SetLogoAlpha(float alpha);

  Ref<DummyTextButton> DummyCloseButton;
  Ref<TemplatePlaceholder> PicturePlaceholder;
  Ref<SceneObject> Logo;  // all below it fades
  Ref<TextSprite> LogoTagLine;
  float CloseButtonDisplayDelay = 2, FadeDelay = 1, FadeTime = 5;

  FIELDS(PopUpDialogue, DummyCloseButton, PicturePlaceholder, Logo, LogoTagLine, CloseButtonDisplayDelay,
         FadeDelay, FadeTime)
};
