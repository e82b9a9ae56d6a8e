/*
 * Looks up the cash paid for sharing and for a return after inactivity. The game data holds five
 * amounts for each, and the highest tier the player has opened picks one. Only the sharing reward
 * is then scaled by RewardMultiplier.
 */
#include "career/social_database.h"

#include "career/race_event_query.h"
#include "race/game_data_database.h"

const ::SocialData& SocialDatabase::SocialData() {
  return GameDataDatabase::Instance().GameData().Social;
}

static int OfHighestTier(const int (&rewards)[5]) {
  return rewards[static_cast<size_t>(RaceEventQuery::HighestUnlockedClass())];
}

int SocialDatabase::GetCashRewardForTwitter() {
  const ::SocialData& data = SocialData();
  const int reward =
      OfHighestTier({data.TwitterCashRewardT1, data.TwitterCashRewardT2, data.TwitterCashRewardT3,
                     data.TwitterCashRewardT4, data.TwitterCashRewardT5});
  // The cast cuts the fraction off: 1255 at a multiplier of 0.1 pays 125.
  return static_cast<int>(static_cast<float>(reward) * RewardMultiplier);
}

int SocialDatabase::GetCashRewardForNewTierInactivity() {
  const NewTierInactivityData& data = SocialData().NewTierInactivity;
  return OfHighestTier({data.Tier1CashReward, data.Tier2CashReward, data.Tier3CashReward,
                        data.Tier4CashReward, data.Tier5CashReward});
}
