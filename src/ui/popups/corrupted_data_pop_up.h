// Tells the player that the game's data is damaged. It comes back on the next scene until he has answered.
#pragma once

#include "assets/corrupted_data.h"
#include "engine/object/component.h"

class CorruptedDataPopUp : public Component {
 public:
  // With his answer the game ends, where it can't do without the data.
  static void Show(const std::string& name, CorruptedData::Effect effect);

 private:
  void OnFrame() override;
  void OnAnswer();

  std::string mEndedBy;  // the first that the game can't do without
};
