// What a race has brought. The race builds it while it loads, and shows it after the finish.
//
// STAND-IN: it shows both times, and leads back or to another try. Nothing is paid, counted or charged.
#pragma once

#include "ui/stack/vexa_screen.h"

class TextSprite;

class RaceRewardScreen : public VexaScreen {
 public:
  static Ref<RaceRewardScreen> Instance();  // also while it is put away
  static inline bool DoNotUpdate = false;   // while the race builds it

  ScreenID ID() const override { return ScreenID::RaceRewards; }
  bool HasBackButton() const override { return false; }
  void OnActivate(bool alreadyOnStack) override;
  void ResetScreen() {}

  void OnNext();
  void OnRestart();

 private:
  void OnCreate() override;
  void OnFrame() override;

  Ref<TextSprite> Times;

  FIELDS(VexaScreen, Times)
  METHODS(VexaScreen, OnNext, OnRestart)
};
