// One bundle on its way, and all who wait for it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/callback.h"

class AssetBundle;
class AssetLoaderQueue;

using BundlePtr = std::shared_ptr<AssetBundle>;
// Gets the asset's id in lower case and its bundle, which is null when it couldn't be loaded.
using FileLoadRequestDelegate = Callback<const std::string&, const BundlePtr&>;

struct FileLoadRequest {
  FileLoadRequestDelegate Ready;
  const void* Owner = nullptr;

  bool Matches(const FileLoadRequestDelegate& ready, const void* owner) const {
    return Owner == owner && Ready == ready;
  }
};

class CachedLoader {
 public:
  CachedLoader(std::string assetID, int version, const AssetLoaderQueue* queue)
      : assetID(std::move(assetID)), version(version), queue(queue) {}

  const std::string assetID;
  const int version;
  const AssetLoaderQueue* const queue;

  bool AddNewRequest(FileLoadRequestDelegate ready, const void* owner);  // false for one that waits already
  bool ClearRequestsFromOwner(const void* owner);                        // whether there were any
  // Nobody may join any more: what is asked for by those who get their answer is another load.
  bool IsOver() const { return mIsOver; }

  std::string GetURL() const;  // for BundleLoad

  // Answers each request, once, the newest first. With a bundle, each is a reference in the memory pool.
  void Complete(const BundlePtr& bundle);
  void CompleteFailed() { Complete(nullptr); }

 private:
  std::vector<FileLoadRequest> mRequests;
  bool mIsOver = false;
};
