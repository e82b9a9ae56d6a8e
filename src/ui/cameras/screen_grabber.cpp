#include "ui/cameras/screen_grabber.h"

#include "engine/app/screen.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(ScreenGrabber)
COMPONENT(GrabPass)

namespace {

// Into a texture as large as the window is now.
void CopyScreen(Asset<RenderTarget>& texture) {
  const int width = Screen::WindowWidth(), height = Screen::WindowHeight();
  if (!texture) texture = std::make_shared<RenderTarget>(width, height, TargetFormat{}, "Grab");
  if (texture->PixelWidth() != width || texture->PixelHeight() != height) texture->Resize(width, height);
  Draw::Blit(Draw::ScreenTarget(), texture.Get());
}

}  // namespace

void ScreenGrabber::OnCreate() {
  Get<Camera>()->AfterDraw.Add(this, &ScreenGrabber::Drawn);
}

void ScreenGrabber::Grab() {
  mWanted = true;
  mReady = false;
}

void ScreenGrabber::Drawn(Camera&) {
  if (!mWanted || !SamePicture::IsTimeForOnce()) return;
  mWanted = false;
  CopyScreen(mTexture);
  mReady = true;
}

// Cameras that drew before are in the picture; what the UI camera is about to draw is not.
void GrabPass::OnDraw(Camera& camera) {
  if (!mWanted || !GUICamera::Instance() || camera.Owner() != GUICamera::Instance()->Owner() ||
      !SamePicture::IsTimeForOnce())
    return;
  mWanted = false;
  CopyScreen(mTexture);
}
