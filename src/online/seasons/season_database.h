// Loads the layout of one season for the screen that owns it.
#pragma once

#include <optional>

#include "assets/configuration_asset_loader.h"
#include "engine/object/callback.h"
#include "online/seasons/season_configuration.h"

class SeasonDatabase final : public ConfigurationAssetLoader {
 public:
  // Begins at once. Nobody is called when the asset is missing or damaged: IsInitialised says that it is over.
  explicit SeasonDatabase(const std::string& assetID, Callback<> onLoaded = {})
      : ConfigurationAssetLoader(assetID, VexaAssetTypes::data_driven_screens),
        mOnLoaded(std::move(onLoaded)) {
    Initialise();
  }

  void ProcessEventAssetDataString(const std::string& assetDataString) override {
    Configuration = ReadBody<SeasonConfiguration>(assetDataString);
    std::exchange(mOnLoaded, {})();
  }

  std::optional<SeasonConfiguration> Configuration;  // once it has come

 private:
  void OnShutdown() override { Configuration.reset(); }

  Callback<> mOnLoaded;
};
