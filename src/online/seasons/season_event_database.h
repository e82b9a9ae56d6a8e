// The seasons that this version of the game can show: the asset "Seasons". The server names them by number.
#pragma once

#include "assets/configuration_asset_loader.h"
#include "online/seasons/season_event_metadata.h"

class SeasonEventDatabase : public ConfigurationAssetLoader {
 public:
  SeasonEventDatabase() : ConfigurationAssetLoader("Seasons", VexaAssetTypes::seasons) {}
  static SeasonEventDatabase& Instance();

  const SeasonEventMetadata* GetEvent(int eventID) const;  // null when it isn't known
  const SeasonEventsMetadata& GetAllEvents() const { return mEvents; }
  bool LocalJsonContainsEvent(int eventID) const;           // with the assets of both its screens
  bool IsSeasonFutureEvent(int seasonDisplayNumber) const;  // as is one that the server hasn't named yet
  std::string DumpEventIDsFromJson() const;

  void ProcessEventAssetDataString(const std::string& assetDataString) override;

 private:
  void OnShutdown() override { mEvents = {}; }

  SeasonEventsMetadata mEvents;
};
