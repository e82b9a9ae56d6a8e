// Waits for a quiet moment to welcome the player back with a reward.
#pragma once

#include "engine/object/component.h"

class InactivityRewardWaiter : public Component {
 public:
  // What is due. Set by whoever makes the waiter.
  static inline bool InactivityReward = false, NewTierReward = false;

 private:
  void OnFrame() override;
};
