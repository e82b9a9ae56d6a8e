// The agent's advice to a player who hasn't asked for it. Those that answer say whether he has spoken.
//
// STAND-IN: he has none.
#pragma once

#include "engine/object/callback.h"

class AgentNagger {
 public:
  static bool CheckUpgradeNowAffordable() { return false; }
  static bool TryNag_UpgradeTyres() { return false; }
  static bool DoFacebookFuelNag(const Callback<>& /*signIn*/) { return false; }
  static void ResetLastUpgradeNags() {}
};
