// What an online race pays in cash.
// Would be used by online races that pay by the tier of the player's car, and not by their league.
#include "data/currency_database.h"

int CurrencyDatabase::BaseRewardForZaduVadOvuza(eCarTier tier) {
  const ZaduVadOvuzaMultipliers& rewards = RewardMultiplierData().ZaduVadOvuzaMultipliers;
  const int byTier[] = {rewards.BaseRewardT1, rewards.BaseRewardT2, rewards.BaseRewardT3,
                        rewards.BaseRewardT4, rewards.BaseRewardT5};
  const auto place = static_cast<size_t>(tier);
  return byTier[place < std::size(byTier) ? place : 0];
}
