// The agent finds a car at a better price now and then.
#pragma once

class AgentDealsManager {
 public:
  static void BlockNextAgentDeal() {}  // once: something else has the player's attention
};
