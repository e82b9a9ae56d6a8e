// The way to an asset bundle. It is shared by all who ask for it, and stays in memory until each of them has
// released it.
//
//   AssetProviderClient::Instance().RequestAsset(car.Key, {this, &CarTile::OnLoaded}, this);
//   void CarTile::OnLoaded(const std::string& id, const BundlePtr& bundle) {
//     if (bundle) mCar = bundle->Load<Template>();
//     AssetProviderClient::Instance().ReleaseAsset(id, this);   // what was loaded from it stays
//   }
//
// For a text alone, see asset_texts.h.
#pragma once

#include "assets/cached_loader.h"
#include "core/singleton.h"

class AssetProviderClient : public Singleton<AssetProviderClient> {
 public:
  // There is one answer, on a later frame, and none for a component that is destroyed by then. The owner is
  // who may withdraw the request. False when the same request waits already.
  bool RequestAsset(std::string_view assetID, FileLoadRequestDelegate ready, const void* owner);
  // Once for each request: the owner's, while it waits, is withdrawn. After a failed one it does no harm.
  void ReleaseAsset(std::string_view assetID, const void* owner);
  void ReleaseRequestsForOwner(const void* owner);  // all that still wait

 private:
  void OnCreate() override;

  Ref<class AssetLoaderQueue> mQueue;
};
