// The sign of the tile of wins and losses: its needle leans to the right for a winner.
#pragma once

#include "engine/object/component.h"

class WinLoseDial : public Component {
 public:
  void Show(int wins, int losses);

 private:
  Ref<SceneObject> NeedleHolder;

  FIELDS(Component, NeedleHolder)
};
