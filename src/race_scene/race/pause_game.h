// Stops a race and lets it go on, with the pause screen or without it.
#pragma once

#include "engine/object/component.h"

// As a component it stands in the race's scene: no race begins paused, and each can be.
class PauseGame : public Component {
 public:
  static void Initialise();  // from then on a race is paused when the game is put away

  static bool Pause(bool withPopup = true);  // whether it was paused already
  static void UnPause();
  static void PauseIfInRace();  // unless the player has finished

 private:
  void OnStart() override;
  void OnAppFocus(bool focused) override;
};
