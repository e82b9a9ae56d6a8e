// The bundles that are in memory, each with the number of those who use it. With the last of them it goes;
// what was made from it stays.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AssetBundle;

struct MemoryAsset {
  std::string assetID;  // in lower case
  int version = 0;
  int refCount = 0;
  std::shared_ptr<AssetBundle> assetBundle;
};

class MemoryAssetPool {
 public:
  static MemoryAssetPool& Instance();

  const std::vector<MemoryAsset>& MemoryAssets() const { return mAssets; }    // the oldest first
  const MemoryAsset* GetMemoryAsset(std::string_view id, int version) const;  // null when it isn't here
  // One more user of the bundle, which comes into the pool when it isn't there, in the place of any other
  // version.
  void AddRef(std::string_view id, int version, const std::shared_ptr<AssetBundle>& bundle);
  void DeleteRef(std::string_view id, int version);

  void DeleteAllAssetsFromMemory();  // although they are in use

 private:
  std::vector<MemoryAsset>::iterator Find(std::string_view id, int version);

  std::vector<MemoryAsset> mAssets;
};
