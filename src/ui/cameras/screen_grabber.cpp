/*
 * Copies the window's picture after the camera has drawn, once for each Grab. The copy stays a
 * render target until GetGrabTexture reads it into a texture, so losing the targets before that
 * loses the grab.
 */
#include "ui/cameras/screen_grabber.h"

#include "engine/app/screen.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"

COMPONENT(ScreenGrabber)

void ScreenGrabber::OnCreate() {
  Get<Camera>()->AfterDraw.Add(this, &ScreenGrabber::Drawn);
  Draw::TargetsLost.Add(this, &ScreenGrabber::Lose);
}

void ScreenGrabber::Grab() {
  mWanted = true;
  mDrawn = nullptr;
  mPicture = nullptr;
}

Asset<Texture> ScreenGrabber::GetGrabTexture() {
  // Taking the target out means that it is read only once; later calls return the same texture.
  if (const Asset<RenderTarget> drawn = std::exchange(mDrawn, nullptr))
    mPicture = std::make_shared<Texture>(drawn->Read(), "Grab");
  return mPicture;
}

void ScreenGrabber::Drawn(Camera&) {
  if (!mWanted || !SamePicture::IsTimeForOnce()) return;
  mWanted = false;
  CopyScreen(mDrawn);
}

void ScreenGrabber::CopyScreen(Asset<RenderTarget>& texture) {
  const int width = Screen::WindowWidth(), height = Screen::WindowHeight();
  if (!texture) texture = std::make_shared<RenderTarget>(width, height, TargetFormat{}, "Grab");
  if (texture->PixelWidth() != width || texture->PixelHeight() != height) texture->Resize(width, height);
  Draw::Blit(Draw::ScreenTarget(), texture.Get());
}
