// What a prize car costs whoever has won some of its pieces already. 0 with all of them.
#pragma once

#include <string>

namespace PrizeCarPrice {

int GoldCostToCompleteCar(const std::string& carDBKey, int cardsOwned);
int CashCostToCompleteCar(const std::string& carDBKey, int cardsOwned);

}  // namespace PrizeCarPrice
