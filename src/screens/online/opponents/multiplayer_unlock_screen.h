// Tells the player that he may race online from now on.
#pragma once

#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class TemplatePlaceholder;

class MultiplayerUnlockScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::MultiplayerUnlock; }
  void OnActivate(bool alreadyOnStack) override;
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }

  void OnContinue();

 private:
  Ref<TemplatePlaceholder> PicturePlaceholder;

  FIELDS(VexaScreen, PicturePlaceholder)
  METHODS(VexaScreen, OnContinue)
};
