/*
 * Gathers everyone who asks for the same version of an asset's bundle, gives the address to load
 * it from, and hands the outcome to each of them. Requests join through AddNewRequest until
 * Complete marks the load as over and empties the list from its back. A bundle that arrives is
 * also counted in the memory pool, once for each request answered.
 */
#include "assets/cached_loader.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "assets/memory_asset_pool.h"
#include "core/vexa_platform.h"
#include "engine/base/text.h"
#include "platform/base_device.h"
#include "platform/endpoint.h"

bool CachedLoader::AddNewRequest(FileLoadRequestDelegate ready, const void* owner) {
  if (std::ranges::any_of(mRequests,
                          [&](const FileLoadRequest& request) { return request.Matches(ready, owner); }))
    return false;
  mRequests.push_back({std::move(ready), owner});
  return true;
}

bool CachedLoader::ClearRequestsFromOwner(const void* owner) {
  return std::erase_if(mRequests, [=](const FileLoadRequest& request) { return request.Owner == owner; }) > 0;
}

std::string CachedLoader::GetURL() const {
  const AssetDirectory& directory = AssetDatabaseClient::Instance().Directory();
  const AssetDirectoryEntry* entry = directory.GetAssetDirectoryEntry(assetID);
  // A local file counts only in the very version asked for; otherwise the address is built from
  // the device's quality.
  if (entry && entry->version == version && entry->IsResourceLocal())
    return "jar:file://" + directory.GetBundlePath(assetID);
  const AssetQuality quality = BaseDevice::ActiveDevice()->DeviceQuality;
  return Endpoint::GetS3ServerURL(Format("{0}/{1}/{2}", EnumName(VexaPlatform::Bundles), EnumName(quality),
                                         AssetDirectory::GetBundleFilename(assetID, quality, version)));
}

void CachedLoader::Complete(const BundlePtr& bundle) {
  mIsOver = true;
  // An answer may withdraw requests that still wait, or fail them all.
  while (!mRequests.empty()) {
    // Taken out of the list before the call, because the callback may change mRequests and a
    // reference into it would dangle.
    const FileLoadRequest request = std::move(mRequests.back());
    mRequests.pop_back();
    if (request.Ready.HasEnded()) continue;
    // Counted before the callback, so a receiver that gives its reference back at once finds one
    // to give. Two live requests and one that has ended add two.
    if (bundle) MemoryAssetPool::Instance().AddRef(assetID, version, bundle);
    request.Ready(assetID, bundle);
  }
}
