// Tells the game when battery or memory run low: a race pauses, and spare memory is freed.
#pragma once

#include <functional>

#include "engine/object/component.h"

class DeviceWarnings : public Component {
 private:
  void OnStart() override;
  // Asks again and again, and warns each time it has become so.
  Routine Watch(const std::function<bool()>* isLow, Event<>* warning);
};
