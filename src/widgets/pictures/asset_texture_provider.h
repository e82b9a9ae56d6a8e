// The picture in an asset bundle, for those who show pictures that are still to come.
#pragma once

#include "assets/cached_loader.h"
#include "ui/lists/i_texture_provider.h"

class AssetTextureProvider : public PlainObject, public ITextureProvider {
 public:
  explicit AssetTextureProvider(std::string assetId) : mAssetId(std::move(assetId)) {}
  ~AssetTextureProvider() override { CancelFetch(); }

  void StartFetch(Callback<Asset<Texture>> whenReady) override;  // no answer when the bundle can't be loaded
  void CancelFetch() override;

 private:
  void OnLoaded(const std::string& id, const BundlePtr& bundle);

  std::string mAssetId;
  bool mIsInProgress = false;
  Callback<Asset<Texture>> mWhenReady;
};
