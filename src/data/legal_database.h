// Where the legal terms stand, and which version of them the player has to agree to.
#pragma once

#include "assets/configuration_asset_loader.h"

struct LegalConfiguration {
  std::string TermsOfServiceURL, PrivacyPolicyURL;
  int LatestVersion = 0;
  RECORD(TermsOfServiceURL, PrivacyPolicyURL, LatestVersion)
};

class LegalDatabase : public ConfigurationDatabase<LegalConfiguration> {
 public:
  LegalDatabase() : ConfigurationDatabase("LegalConfiguration") {}
  static LegalDatabase& Instance() {
    static LegalDatabase database;
    return database;
  }
};
