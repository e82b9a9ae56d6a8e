// What seasons can pay: the asset "Prizes". The server says who gets which, by number.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "data/season_prize_metadata.h"
#include "profile/records/season_prize_identifier.h"

class SeasonPrizeDatabase : public ConfigurationAssetLoader {
 public:
  SeasonPrizeDatabase() : ConfigurationAssetLoader("Prizes", VexaAssetTypes::prizes) {}
  static SeasonPrizeDatabase& Instance();

  // Null when it isn't known.
  const SeasonPrizeMetadata* GetPrizeMetadata(int prizeID) const;
  const SeasonPrizeMetadata* GetPrizeMetadata(const SeasonPrizeIdentifier& prize) const {
    return GetPrizeMetadata(prize.PrizeID);
  }
  const SeasonPrizesMetadata& GetAllPrizes() const { return mPrizes; }
  bool LocalJsonContainsPrize(int prizeID) const;  // with its car and all its assets
  std::string DumpPrizeIDsFromJson() const;

  void ProcessEventAssetDataString(const std::string& assetDataString) override;

 private:
  void OnShutdown() override { mPrizes = {}; }

  SeasonPrizesMetadata mPrizes;
};

// The order in which prizes are handed out: older leaderboards first, and on each the best for last.
struct SeasonPrizeIdentifierComparer {
  bool operator()(const SeasonPrizeIdentifier& first, const SeasonPrizeIdentifier& second) const;
};
