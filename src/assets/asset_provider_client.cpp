/*
 * Connects those who want a bundle with the loads under way and the bundles in memory. Ids are put
 * in lower case and paired with the version from the asset database, and both pools go by that
 * pair. A request joins a running load or starts one; a release undoes whichever stage the request
 * has reached.
 */
#include "assets/asset_provider_client.h"

#include "assets/asset_database_client.h"
#include "assets/asset_loader_pool.h"
#include "assets/asset_loader_queue.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/text.h"

COMPONENT(AssetProviderClient)

static int VersionOf(std::string_view assetID) {
  return AssetDatabaseClient::Instance().Data().GetAssetVersion(assetID);
}

void AssetProviderClient::OnCreate() {
  constexpr int kLoadsAtATime = 8;
  mQueue = Add<AssetLoaderQueue>();
  mQueue->SetMaxLoads(kLoadsAtATime);
}

bool AssetProviderClient::RequestAsset(std::string_view assetID, FileLoadRequestDelegate ready,
                                       const void* owner) {
  const std::string id = ToLower(assetID);
  const int version = VersionOf(id);
  CachedLoader* loader = AssetLoaderPool::Instance().Find(id, version);
  // A bundle that is already in memory takes this way too: the queue finds it there, so the answer
  // still comes later.
  if (!loader) loader = mQueue->StartLoading(id, version);
  return loader->AddNewRequest(std::move(ready), owner);
}

void AssetProviderClient::ReleaseAsset(std::string_view assetID, const void* owner) {
  const std::string id = ToLower(assetID);
  const int version = VersionOf(id);
  // A request that still waits has no bundle to give back and is just withdrawn. Only when none
  // was found is a reference in memory given up.
  if (!AssetLoaderPool::Instance().ClearRequestsFromOwner(owner, id, version))
    MemoryAssetPool::Instance().DeleteRef(id, version);
}

void AssetProviderClient::ReleaseRequestsForOwner(const void* owner) {
  // Without an id this covers all assets, but only waiting requests: bundles already delivered
  // must be released one by one.
  AssetLoaderPool::Instance().ClearRequestsFromOwner(owner);
}
