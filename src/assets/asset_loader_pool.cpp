/*
 * Keeps the shared list of loaders that all queues put their work in. A loader enters through Add
 * and leaves through Remove when it is done, or through Clear when it is given up. Each loader
 * knows its queue, which is how one list serves several queues.
 */
#include "assets/asset_loader_pool.h"

#include <algorithm>

#include "assets/cached_loader.h"

AssetLoaderPool& AssetLoaderPool::Instance() {
  static AssetLoaderPool pool;
  return pool;
}

void AssetLoaderPool::Remove(const CachedLoader* loader) {
  std::erase_if(mLoaders, [=](const auto& other) { return other.get() == loader; });
}
bool AssetLoaderPool::Contains(const CachedLoader* loader) const {
  return std::ranges::any_of(mLoaders, [=](const auto& other) { return other.get() == loader; });
}
bool AssetLoaderPool::HasAnyOf(const AssetLoaderQueue* queue) const {
  return std::ranges::any_of(mLoaders, [=](const auto& loader) { return loader->queue == queue; });
}

CachedLoader* AssetLoaderPool::Find(std::string_view assetID, int version) const {
  for (const auto& loader : mLoaders)
    if (loader->assetID == assetID && loader->version == version && !loader->IsOver()) return loader.get();
  return nullptr;
}

void AssetLoaderPool::Clear(const AssetLoaderQueue* queue) {
  // The copy keeps the loaders alive after they leave the list. They leave before anyone is told,
  // so an answer that asks for the same asset again can't join a load that was given up.
  const auto loaders = mLoaders;
  std::erase_if(mLoaders, [=](const auto& loader) { return !queue || loader->queue == queue; });
  for (const auto& loader : loaders)
    if (!Contains(loader.get())) loader->CompleteFailed();
}

bool AssetLoaderPool::ClearRequestsFromOwner(const void* owner, std::string_view assetID, int version) {
  bool found = false;
  for (const auto& loader : mLoaders)
    if (assetID.empty() || (loader->assetID == assetID && loader->version == version))
      found = loader->ClearRequestsFromOwner(owner) || found;
  return found;
}

bool AssetLoaderPool::IsLoadingOffNet() const {
  return std::ranges::any_of(mLoaders, [](const auto& loader) {
    const std::string address = loader->GetURL();
    return address.starts_with("http://") || address.starts_with("https://");
  });
}
