// Where a picture comes from that isn't there yet.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/callback.h"

class ITextureProvider {
 public:
  virtual ~ITextureProvider() = default;
  virtual void StartFetch(Callback<Asset<Texture>> whenReady) = 0;
  virtual void CancelFetch() = 0;  // of one under way
};
