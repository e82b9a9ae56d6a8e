// What rivals and advisors say before and after a race.
//
// STAND-IN: nobody says anything.
#pragma once

#include "engine/object/callback.h"

class RaceEventData;

class Chatter {
 public:
  // The action runs when the player has dismissed what was said.
  static void PreRace(const Callback<>& /*dismissed*/, const RaceEventData* /*event*/) {}
  static void PostRace(const Callback<>& /*dismissed*/, const RaceEventData* /*event*/, bool /*won*/) {}
};
