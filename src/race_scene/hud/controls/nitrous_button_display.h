// The face of the nitrous button, which runs empty as the nitrous burns. Without any it is gone, with all below it.
#pragma once

#include "engine/object/component.h"

class NitrousButtonDisplay : public Component {
 public:
  void Reset();

  float currentNitrous = 0;  // from 0 to 1
  bool anyNitrousAvailable = false;
  bool displayOverride = false;  // hidden in any case

 private:
  void OnFrame() override;
};
