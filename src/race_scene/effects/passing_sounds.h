// What stands beside the strip is heard as the player's car goes past it: each child wakes then, and sleeps
// again once the car is back before it. With an AudioTrigger that plays when it is switched on, it sounds
// from its place.
#pragma once

#include "engine/object/component.h"

class PassingSounds : public Component {
 private:
  void OnFrame() override;

  float Lead = 0.13f;  // seconds: so long the sounds take to swell

  FIELDS(Component, Lead)
};
