// A lens flare that a clip moves and fades, through two values.
// Would be used by a clip that carries a light through the picture.
#pragma once

#include "visuals/flares/flare_manager.h"

class SimpleLensFlare : public FlareManager {
 public:
  void Startup();  // invisible

  float AnimatedOffset = 0, AnimatedAlpha = 0;

 private:
  void OnFrame() override;

  float mPrevOffset = -1, mPrevAlpha = -1;

  FIELDS(FlareManager, AnimatedOffset, AnimatedAlpha)
  METHODS(FlareManager, Startup)
};
