// All bundles that are on their way, whoever loads them: so nothing is loaded twice at a time.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

class AssetLoaderQueue;
class CachedLoader;

class AssetLoaderPool {
 public:
  static AssetLoaderPool& Instance();

  void Add(std::shared_ptr<CachedLoader> loader) { mLoaders.push_back(std::move(loader)); }
  void Remove(const CachedLoader* loader);
  bool Contains(const CachedLoader* loader) const;
  bool HasAnyOf(const AssetLoaderQueue* queue) const;
  CachedLoader* Find(std::string_view assetID, int version) const;  // one that can be joined, or null

  // Those who wait are told that it failed. Of one queue, or of all.
  void Clear(const AssetLoaderQueue* queue = nullptr);
  // Requests that are no longer wanted; of all assets without an id. Whether there were any.
  bool ClearRequestsFromOwner(const void* owner, std::string_view assetID = {}, int version = 0);

  bool isLoading() const { return !mLoaders.empty(); }
  bool IsLoadingOffNet() const;

 private:
  std::vector<std::shared_ptr<CachedLoader>> mLoaders;
};
