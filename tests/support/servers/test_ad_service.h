// An advert service that has an advert as soon as it is asked for one, and plays it until the test ends it.
#pragma once

#include <map>

#include "data/ad_database.h"
#include "offers/vexa_ad_manager.h"

class TestAdService : public IAdProvider {
 public:
  // For a game that is running. Its ad units have the names of the spaces, and all videos are switched on.
  static TestAdService& Install(const std::string& name = "Test", int priority = 1) {
    AdConfiguration& rules = AdDatabase::Instance().Configuration;
    auto& own = rules.AdProviderConfiguration[name].Android;
    own.Priority = priority;
    for (const char* space :
         {"Default", "MOTD", "VideoFuel", "VideoFuelPrompted", "VideoBlogger", "VideoSkipDelivery"})
      own.AdSpaces[space] = space;
    for (VideoForRewardConfiguration& video : rules.VideoForRewardConfiguration) video.Enabled = true;
    const auto service = std::make_shared<TestAdService>();
    service->mName = name;
    AdManager::KnownProviders.push_back(service);
    VexaAdManager::KillSwitches[name] = [] { return false; };
    VexaAdManager::Instance()->Initialise();
    return *service;
  }

  std::string Name() const override { return mName; }
  bool IsEnabled() const override { return true; }
  void Precache(const std::string& adUnit) override {
    ++Fetches;
    mStates[adUnit] = AfterFetch;
  }
  AdPrecachingState PrecachingStatus(const std::string& adUnit) const override {
    return mStates.contains(adUnit) ? mStates.at(adUnit) : AdPrecachingState::NotPrecached;
  }
  void Show(const std::string& adUnit) override {
    Shown.push_back(adUnit);
    mStates.erase(adUnit);
  }
  void Reset() override { mStates.clear(); }

  AdPrecachingState AfterFetch = AdPrecachingState::Precached;
  int Fetches = 0;
  std::vector<std::string> Shown;

 private:
  std::string mName;
  std::map<std::string, AdPrecachingState> mStates;
};
