// On a renderer: copies what stands behind it, when the main UI camera draws it next, into a texture.
// Would be used by glass that bends what lies behind it.
#pragma once

#include "engine/draw/render_target.h"
#include "engine/object/component.h"

class GrabPass : public Component {
 public:
  void Grab() { mWanted = true; }
  Asset<RenderTarget> GetGrabTexture() const { return mTexture; }

 private:
  void OnCreate() override;
  void OnDraw(Camera& camera) override;
  void GrabAnew() { mWanted |= mTexture != nullptr; }

  bool mWanted = false;
  Asset<RenderTarget> mTexture;
};
