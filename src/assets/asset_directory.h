// Where the bundle of each asset is: with the game, in the cache of those that were downloaded, or on the
// server. What is on the device was looked up when the directory was built.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/asset_quality.h"

class AssetDatabaseData;

struct AssetDirectoryEntry {
  int version = 0;
  AssetQuality quality = AssetQuality::Low;
  bool local = false;   // it came with the game
  bool cached = false;  // it was downloaded; only looked up for one that didn't

  bool IsResourceLocal() const { return local || cached; }
};

class AssetDirectory {
 public:
  void BuildDirectory(const AssetDatabaseData& database);  // for the quality of this device

  const std::map<std::string, AssetDirectoryEntry, std::less<>>& DirectoryEntries() const { return mEntries; }
  const AssetDirectoryEntry* GetAssetDirectoryEntry(std::string_view assetID) const;  // null without one
  std::vector<std::string> GetNonLocalResources() const;
  bool AllResourcesLocal() const { return GetNonLocalResources().empty(); }

  // For BundleLoad: the path of one that came with the game, the bare name of a cached one. Empty without an
  // entry, and for what the device doesn't have.
  std::string GetBundlePath(std::string_view assetID) const;
  // "car_x.High.12"
  static std::string GetBundleFilename(std::string_view assetID, AssetQuality quality, int version);
  static std::string GetAssetBundleSubDir(AssetQuality quality);  // "AssetBundles/High/"

  static void CleanCache();  // forgets all bundles, in memory and downloaded

 private:
  std::map<std::string, AssetDirectoryEntry, std::less<>> mEntries;
};
