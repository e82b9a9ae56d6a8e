// When the agent offers a car for less, and how much less.
//
// STAND-IN: only the interval is read.
#pragma once

#include "assets/configuration_asset_loader.h"

struct AgentDealsConfiguration {
  int RaceIntervalAgentDealOpportunity = 5;
  RECORD(RaceIntervalAgentDealOpportunity)
};

class AgentDealsDatabase : public ConfigurationDatabase<AgentDealsConfiguration> {
 public:
  AgentDealsDatabase() : ConfigurationDatabase("AgentDealsConfiguration") {}
  static AgentDealsDatabase& Instance() {
    static AgentDealsDatabase database;
    return database;
  }
};
