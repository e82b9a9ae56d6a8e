// A service that fetches and plays adverts. This edition has none.
#pragma once

#include <string>

#include "engine/object/event.h"

enum class AdPrecachingState { Unknown, NotPrecached, Precaching, Precached };
enum class AdStatus { Succeeded, Failed, Dismissed };  // the last one: closed before its end

class IAdProvider {
 public:
  virtual ~IAdProvider() = default;

  virtual std::string Name() const = 0;  // its key in the configuration
  virtual bool IsEnabled() const = 0;
  virtual std::string GetRuntimeAdSpaceAppends() const { return ""; }  // to the names of ad spaces there

  // By its own names for ad spaces.
  virtual void Precache(const std::string& adUnit) = 0;
  virtual AdPrecachingState PrecachingStatus(const std::string& adUnit) const = 0;
  virtual void Show(const std::string& adUnit) = 0;
  virtual void Reset() = 0;

  Event<AdStatus> AdFinished;  // once for each Show
};
