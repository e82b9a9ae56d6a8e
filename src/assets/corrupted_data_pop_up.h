// Tells the player that the game's data is damaged. It comes back on the next scene until he has answered.
#pragma once

#include "engine/object/component.h"

class CorruptedDataPopUp : public Component {
 public:
  // With his answer the game ends, where it can't do without the data.
  static void Show(bool endsGame = false);

 private:
  void OnFrame() override;
  void OnAnswer();

  bool mEndsGame = false;
};
