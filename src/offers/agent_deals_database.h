// When the agent offers a car for less, and how much less.
//
// STAND-IN: only two counts of races are read.
#pragma once

#include "assets/configuration_asset_loader.h"

struct AgentDealsConfiguration {
  int RaceIntervalAgentDealOpportunity = 5;
  int RacesInTierBeforeSuperNitrousDeal = 0;
  RECORD(RaceIntervalAgentDealOpportunity, RacesInTierBeforeSuperNitrousDeal)
};

class AgentDealsDatabase : public ConfigurationDatabase<AgentDealsConfiguration> {
 public:
  AgentDealsDatabase() : ConfigurationDatabase("AgentDealsConfiguration") {}
  static AgentDealsDatabase& Instance() {
    static AgentDealsDatabase database;
    return database;
  }
};
