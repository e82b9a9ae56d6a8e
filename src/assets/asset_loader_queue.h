// Loads bundles in the background, a few at a time.
#pragma once

#include <memory>

#include "engine/object/component.h"

class CachedLoader;

class AssetLoaderQueue : public Component {
 public:
  // With 0, what is under way is finished, and nothing new is fetched. Bundles in memory need no place.
  void SetMaxLoads(int maxLoads) { mMaxConcurrentLoads = maxLoads; }

  // A new load. It is over a fixed step later at the earliest, so there is time to add requests.
  CachedLoader* StartLoading(const std::string& assetID, int version);
  void Clear();  // all that is under way counts as failed
  bool IsEmpty() const;

 private:
  Routine Load(std::shared_ptr<CachedLoader> loader);

  int mMaxConcurrentLoads = 1, mActiveLoads = 0;
};
