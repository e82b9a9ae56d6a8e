// A whole number of the HUD, on the object of its text.
// Would be used by a HUD whose speed or gear is a plain text.
#pragma once

#include <optional>

#include "engine/object/component.h"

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
class GearDisplay : public WholeNumberGauge {};
