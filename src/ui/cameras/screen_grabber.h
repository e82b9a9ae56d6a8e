// On a camera: copies the next picture that it finishes into a texture.
#pragma once

#include "engine/draw/camera.h"
#include "engine/draw/render_target.h"
#include "engine/object/component.h"

class ScreenGrabber : public Component {
 public:
  void Grab();
  bool GrabReady() const { return mReady; }
  Asset<RenderTarget> GetGrabTexture() const { return mTexture; }

  // What has been drawn so far, into a texture as large as the window is now.
  static void CopyScreen(Asset<RenderTarget>& texture);

 private:
  void OnCreate() override;
  void Drawn(Camera& camera);

  bool mWanted = false, mReady = false;
  Asset<RenderTarget> mTexture;
};
