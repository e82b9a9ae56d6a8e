// On a camera: keeps the next picture that it finishes.
#pragma once

#include "engine/draw/camera.h"
#include "engine/draw/render_target.h"
#include "engine/object/component.h"

class ScreenGrabber : public Component {
 public:
  void Grab();
  bool GrabReady() const { return mDrawn || mPicture; }
  // The first call takes a moment, and what it returns outlasts the computer's sleep.
  Asset<Texture> GetGrabTexture();

  // What has been drawn so far, into a texture as large as the window is now.
  static void CopyScreen(Asset<RenderTarget>& texture);

 private:
  void OnCreate() override;
  void Drawn(Camera& camera);
  void Lose() { mDrawn = nullptr; }

  bool mWanted = false;
  Asset<RenderTarget> mDrawn;  // until somebody asks for it
  Asset<Texture> mPicture;
};
