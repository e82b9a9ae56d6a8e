// Dots behind a text, one more after another.
// Would be used by a loading screen.
#pragma once

#include "engine/object/component.h"
#include "widgets/loading/loading_icon_rotator.h"

class LoadingDots : public Component {
 private:
  void OnFrame() override;

  size_t mDots = 0;
  float mTimer = 0;

  FIELDS(Component)
};
