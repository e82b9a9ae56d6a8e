// The dealer's cars.
#pragma once

struct ShowroomScreen {
  // Of the agent's current deal, as fractions.
  static inline float AgentDealDiscountLoved = 0, AgentDealDiscountUnloved = 0;
};
