// Sells and fits upgrades.
//
// STAND-IN: there is no screen; it only notes what to open on.
#pragma once

#include "handover/garage.h"
#include "ui/stack/vexa_screen.h"

class TuningScreen : public VexaScreen {
 public:
  void GoViewUpgrade(eUpgradeType type) { Handover::Garage.StartScreenOn = type; }
};
