/*
 * Fetches the texture in one asset bundle through AssetProviderClient. StartFetch asks for the
 * bundle, OnLoaded hands its picture to the callback, and CancelFetch, which the destructor runs
 * too, withdraws a request that is still open.
 */
#include "widgets/pictures/asset_texture_provider.h"

#include "assets/asset_provider_client.h"
#include "engine/object/asset_bundle.h"

void AssetTextureProvider::StartFetch(Callback<Asset<Texture>> whenReady) {
  mWhenReady = std::move(whenReady);
  mIsInProgress = true;
  AssetProviderClient::Instance().RequestAsset(mAssetId, {this, &AssetTextureProvider::OnLoaded}, this);
}

void AssetTextureProvider::CancelFetch() {
  if (std::exchange(mIsInProgress, false) && AssetProviderClient::IfThere())
    AssetProviderClient::Instance().ReleaseRequestsForOwner(this);
}

// Of several things in the bundle, the second is the picture.
void AssetTextureProvider::OnLoaded(const std::string& id, const BundlePtr& bundle) {
  mIsInProgress = false;
  const auto whenReady = std::exchange(mWhenReady, {});  // it may hold who holds this
  if (!bundle) return;
  const Asset<Texture> picture = bundle->Load<Texture>(bundle->Entries().size() > 1 ? 1 : 0);
  // Released before the callback runs, as that may destroy this object; no member is touched
  // afterwards.
  AssetProviderClient::Instance().ReleaseAsset(id, this);
  whenReady(picture);
}
