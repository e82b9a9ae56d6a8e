/*
 * Runs each load as a routine of its own, which waits for a free place, fetches the bundle, and
 * hands it to the loader. The loader is listed in the shared pool all that time, and its absence
 * there tells a waiting routine to give up.
 */
#include "assets/asset_loader_queue.h"

#include "assets/asset_loader_pool.h"
#include "assets/cached_loader.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/log.h"
#include "engine/object/asset_bundle.h"

COMPONENT(AssetLoaderQueue)

CachedLoader* AssetLoaderQueue::StartLoading(const std::string& assetID, int version) {
  auto loader = std::make_shared<CachedLoader>(assetID, version, this);
  // Listed before the routine starts, because the routine takes a loader that isn't in the pool
  // for a cleared one.
  AssetLoaderPool::Instance().Add(loader);
  StartRoutine(Load(loader));
  return loader.get();
}

Routine AssetLoaderQueue::Load(std::shared_ptr<CachedLoader> loader) {
  AssetLoaderPool& loaders = AssetLoaderPool::Instance();
  BundlePtr bundle;
  if (const MemoryAsset* held =
          MemoryAssetPool::Instance().GetMemoryAsset(loader->assetID, loader->version)) {
    // The bundle is taken before the wait, as the memory pool may drop its entry during that step.
    bundle = held->assetBundle;
    co_await FixedStep();
  } else {
    while (mActiveLoads >= mMaxConcurrentLoads) {
      co_await FixedStep();
      if (!loaders.Contains(loader.get())) co_return;  // the queue was cleared
    }
    // Clear() doesn't touch this count: a fetch that has begun runs to its end and gives its place
    // back itself.
    ++mActiveLoads;
    const BundleLoad load(loader->GetURL(), loader->version);
    while (!load.IsDone()) co_await FixedStep();
    --mActiveLoads;
    bundle = load.Bundle();
    if (!bundle) LogWarning("Can't load {0}: {1}", loader->assetID, load.Error());
  }
  // After a failure the bundle is null here. The queue doesn't count as empty until the answers
  // have been given.
  loader->Complete(bundle);
  loaders.Remove(loader.get());
}

void AssetLoaderQueue::Clear() {
  AssetLoaderPool::Instance().Clear(this);
}
bool AssetLoaderQueue::IsEmpty() const {
  return !AssetLoaderPool::Instance().HasAnyOf(this);
}
