/*
 * Keeps a counted list of loaded bundles, with at most one version of each asset. AddRef and
 * DeleteRef must be paired by id and version, as the entry goes when its count reaches zero.
 */
#include "assets/memory_asset_pool.h"

#include <algorithm>

#include "engine/object/asset_bundle.h"

MemoryAssetPool& MemoryAssetPool::Instance() {
  static MemoryAssetPool pool;
  return pool;
}

std::vector<MemoryAsset>::iterator MemoryAssetPool::Find(std::string_view id, int version) {
  return std::ranges::find_if(
      mAssets, [&](const MemoryAsset& asset) { return asset.assetID == id && asset.version == version; });
}

const MemoryAsset* MemoryAssetPool::GetMemoryAsset(std::string_view id, int version) const {
  const auto found = const_cast<MemoryAssetPool*>(this)->Find(id, version);
  return found == mAssets.end() ? nullptr : &*found;
}

void MemoryAssetPool::AddRef(std::string_view id, int version, const std::shared_ptr<AssetBundle>& bundle) {
  const auto found = Find(id, version);
  if (found != mAssets.end()) {
    // The pool keeps the bundle it has; the one passed in is not stored.
    ++found->refCount;
    // Moves the entry to the end, so the front is the one least recently added or asked for: A, B,
    // C becomes B, C, A when A is used.
    std::rotate(found, found + 1, mAssets.end());
    return;
  }
  // The other version goes whatever its count, and a later DeleteRef for it finds nothing and does
  // nothing.
  std::erase_if(mAssets, [&](const MemoryAsset& asset) { return asset.assetID == id; });  // an older version
  mAssets.push_back({std::string(id), version, 1, bundle});
}

void MemoryAssetPool::DeleteRef(std::string_view id, int version) {
  const auto found = Find(id, version);
  if (found != mAssets.end() && --found->refCount <= 0) mAssets.erase(found);
}

void MemoryAssetPool::DeleteAllAssetsFromMemory() {
  mAssets.clear();
}
