// Two ways for the map's template to place a decoration of the online panel.
// Would be used by the template of the map.
#pragma once

#include <span>

#include "engine/object/component.h"

class BasePin;

// In the middle of some pins.
class MultiplayerPinPanelOffset : public Component {
 public:
  void RecalcPosition(std::span<const Ref<BasePin>> pins);
};

// Far back, at the right edge of the panel.
class EarthOffset : public Component {
 private:
  void OnCreate() override;
};
