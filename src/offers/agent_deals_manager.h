// The agent finds a car at a better price now and then.
//
// STAND-IN: he finds none.
#pragma once

class AgentDealsManager {
 public:
  static void BlockNextAgentDeal() {}             // once: something else has the player's attention
  static bool DoAgentCarDeal() { return false; }  // whether he has shown one
};
