// Copies what has been drawn into a texture: the whole finished picture, or the screen as it is in the middle of a frame.
#pragma once

#include "engine/draw/camera.h"
#include "engine/draw/render_target.h"
#include "engine/object/component.h"

// On a camera: the next picture that it finishes.
class ScreenGrabber : public Component {
 public:
  void Grab();
  bool GrabReady() const { return mReady; }
  Asset<RenderTarget> GetGrabTexture() const { return mTexture; }

 private:
  void OnCreate() override;
  void Drawn(Camera& camera);

  bool mWanted = false, mReady = false;
  Asset<RenderTarget> mTexture;
};

// On a renderer: what stands behind it when the main UI camera draws it next.
class GrabPass : public Component {
 public:
  void Grab() { mWanted = true; }
  Asset<RenderTarget> GetGrabTexture() const { return mTexture; }

 private:
  void OnDraw(Camera& camera) override;

  bool mWanted = false;
  Asset<RenderTarget> mTexture;
};
