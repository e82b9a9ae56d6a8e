// What it costs to complete a car of which the player has won some pieces.
#pragma once

#include <string>

class DerevADuradData {
 public:
  static int GoldCostToCompleteCar(const std::string& /*carDBKey*/, int /*cardsOwned*/) { return 0; }
  static int CashCostToCompleteCar(const std::string& /*carDBKey*/, int /*cardsOwned*/) { return 0; }
};
