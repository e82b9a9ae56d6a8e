// A beaten boss wants one more race: his car against the player's gold.
#pragma once

#include "screens/story/rematch/high_stakes_screen.h"

class ButtonChooser;
class DummyTextButton;

class HighStakesChallengeScreen : public HighStakesScreen {
 public:
  void OnActivate(bool alreadyOnStack) override;
  void OnAndroidBackButton() override { OnBlackButton(); }
  void OnBlueButton();   // accept
  void OnBlackButton();  // decline

 private:
  void OnFrame() override;

  // ---- The agent's questions are screens of their own: this one is gone when they are answered.
  static void OfferNitrous();
  static void WarnOfStake();
  static void OnAccept_Nitro();
  static void OnAccept_NoNitro();
  static void OnAccept_NoNitro_Cancel();
  static void OnDeclineAreSure();
  static void OnDeclineNotSure();
  static void GoToRace();

  Ref<TextSprite> BoostNitrousText;
  Ref<DummyTextButton> BlackButton, BlueButton;
  Ref<ButtonChooser> Chooser;

  FIELDS(HighStakesScreen, BoostNitrousText, BlackButton, BlueButton, Chooser)
  METHODS(HighStakesScreen, OnBlueButton, OnBlackButton)
};
