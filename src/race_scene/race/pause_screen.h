// What is shown while a race stands still: go on, start again for another race's fuel, or give up.
#pragma once

#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen.h"

class DummyTextButton;
class Sprite;

class PauseScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Pause; }
  bool HasBackButton() const override { return false; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void OnAndroidBackButton() override { OnResumeButton(); }

  void OnResumeButton();
  void OnRestartButton();
  void OnQuitButton();

 private:
  void OnFrame() override;
  void MindClickToFront();
  void OfferButtons();
  void LayOutFuelIcon();
  void ShowPauseButton(bool show) const;
  void GoGetFuel();
  void LeaveRace();

  Ref<DummyTextButton> ResumeButton, RestartButton, QuitButton;
  Ref<Sprite> PetrolPump;

  Ref<SceneObject> mPauseButton;  // the HUD's
  int mFramesToMind = 0;          // in which a click may still come that was for the window
  bool mIsRaceGivenUp = false;    // its buttons know no pause between presses, and each has a price

  FIELDS(VexaScreen, ResumeButton, RestartButton, QuitButton, PetrolPump)
  METHODS(VexaScreen, OnResumeButton, OnRestartButton, OnQuitButton)
};
