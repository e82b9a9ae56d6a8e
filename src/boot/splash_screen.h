// The first screen of the frontend: the game's title, while the game systems load. The player returns
// here when they start anew.
#pragma once

#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"

class TemplatePlaceholder;

class SplashScreen : public VexaScreen {
 public:
  CLASS_ENUM(LogoState, FadeIn, In, FadeOut, Off)

  ScreenKey ID() const override { return ScreenID::Splash; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void OnFrame() override;
  void SetLogoAlpha(float alpha);

  Ref<TemplatePlaceholder> Logo, MoviePoster;

  LogoState mState = LogoState::FadeIn;
  float mTimer = 0.8f;  // until the next state

  FIELDS(VexaScreen, Logo, MoviePoster)
};
