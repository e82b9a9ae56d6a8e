// Works the StartTree of its object in a race: the lanes that have a car are staged, the ambers come with the numbers
// of the countdown, and green with the start.
#pragma once

#include "engine/object/component.h"

class StartTreeSignals : public Component {
 private:
  void OnLateFrame() override;

  FIELDS(Component)
};
