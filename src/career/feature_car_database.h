// The cars that are promoted, one after the other.
#pragma once

#include <list>

#include "assets/configuration_asset_loader.h"
#include "career/feature_car_config.h"
#include "engine/object/event.h"

struct FeatureCarData {
  int NumberOfRacesBetweenFeatureCarCutscenes = 0;  // of their introductions
  TextId FinalEventCompletedPopupBody;              // when all cars of a manufacturer are done
  std::vector<FeatureCarConfig> FeatureCars;        // the earliest first

  RECORD(NumberOfRacesBetweenFeatureCarCutscenes, FinalEventCompletedPopupBody, FeatureCars)
};

class FeatureCarDatabase : public ConfigurationAssetLoader {
 public:
  static inline Event<> Loaded;

  FeatureCarDatabase();
  static FeatureCarDatabase& Instance();

  // Without features from the start, and after a shutdown. Those of before stay in memory: a race may be one
  // of theirs.
  FeatureCarData& Data() { return mLoads.back(); }

  void ProcessEventAssetDataString(const std::string& assetDataString) override;

 private:
  void OnShutdown() override;
  void PostProcess();
  static void CleanProfile(const FeatureCarData& data);

  std::list<FeatureCarData> mLoads{1};
};
