// Which level of the body a car needs before it can wear a livery.
#pragma once

#include <map>

#include "assets/configuration_asset_loader.h"

class LiveryUnlockDatabase : public ConfigurationAssetLoader {
 public:
  LiveryUnlockDatabase() : ConfigurationAssetLoader("LiveryUnlockData") {}
  static LiveryUnlockDatabase& Instance() {
    static LiveryUnlockDatabase database;
    return database;
  }

  int GetUnlockLevel(std::string_view livery) const;  // 0 for one that isn't listed

  void ProcessEventAssetDataString(const std::string& assetDataString) override;

 private:
  void OnShutdown() override { mLevels.clear(); }

  std::map<std::string, int, std::less<>> mLevels;  // by asset id, in lower case
};
