// Now and then the agent finds a car for less, and takes the player to the dealer's to see it.
#pragma once

#include <memory>

class AgentDeal;

class AgentDealsManager {
 public:
  static void BlockNextAgentDeal() { sBlockNextAgentDeal = true; }  // something else has his attention
  static bool DoAgentCarDeal();  // whether it was time for one, even when no car was found
  static std::unique_ptr<AgentDeal> AgentDealOffered();  // null for none; asking uses the occasion up

 private:
  static inline bool sBlockNextAgentDeal = false;  // until the next attempt
};
