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

class WholeNumberGauge : public Component {
 public:
  void Reset();

  int Value = 0;

 protected:
  void OnFrame() override;

 private:
  std::optional<int> mShown;
};

class Speedo : public WholeNumberGauge {};

// Tells the material "HUD/ScreenGradient" of a text that hangs from its object between which heights it lies.
class RaceProgressTextGradient : public Component {
 private:
  void OnLateFrame() override;
};
