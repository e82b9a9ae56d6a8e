// When the agent offers a car for less, and how much less. Discounts are fractions: 0.25 is a quarter off.
#pragma once

#include "assets/configuration_asset_loader.h"

struct DealDiscount {
  int Tier = 0;  // for the reader: its place in the list counts
  std::vector<float> Discounts;
  RECORD(Tier, Discounts)
};

struct AgentDealsConfiguration {
  int RaceIntervalAgentDealOpportunity = 0;  // wins between two rolls of the dice
  int RacesInTierBeforeSuperNitrousDeal = 0;
  float BaseAgentDealChance = 0, AgentDealChanceIncrease = 0;  // the second comes with each roll that fails
  int NSeasonsForPrizeCarAvailability = 0;
  float PostSuperNitrousDiscount = 0, AllCarsAffordableDiscount = 0;
  std::vector<std::string> CarExclusionList;
  std::vector<DealDiscount> TierDiscounts;  // by the highest tier that is open

  RECORD(RaceIntervalAgentDealOpportunity, RacesInTierBeforeSuperNitrousDeal, BaseAgentDealChance,
         AgentDealChanceIncrease, NSeasonsForPrizeCarAvailability, PostSuperNitrousDiscount,
         AllCarsAffordableDiscount, CarExclusionList, TierDiscounts)
};

class AgentDealsDatabase : public ConfigurationDatabase<AgentDealsConfiguration> {
 public:
  AgentDealsDatabase() : ConfigurationDatabase("AgentDealsConfiguration") {}
  static AgentDealsDatabase& Instance() {
    static AgentDealsDatabase database;
    return database;
  }
};
