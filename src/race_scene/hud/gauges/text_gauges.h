// Figures of the HUD that are plain texts. Each stands on the object of its text, and touches it only when it changes.
#pragma once

#include <optional>

#include "engine/object/component.h"

class RaceTime : public Component {
 public:
  void Reset();

  float currentTime = 0;  // seconds

 private:
  void OnLateFrame() override;

  std::optional<float> mShown;
};

// Tells the material "HUD/ScreenGradient" of a text that hangs from its object between which heights it lies.
class RaceProgressTextGradient : public Component {
 private:
  void OnLateFrame() override;
};
