// Tells the game when battery or memory run low: a race pauses, and spare memory is freed.
#pragma once

#include "engine/object/component.h"

class DeviceWarnings : public Component {
 private:
  void OnStart() override;
  // Asks the desktop (desktop_activity.h) again and again, and warns each time it has become so.
  Routine Watch(const char* isLow, Event<>* warning);
};
