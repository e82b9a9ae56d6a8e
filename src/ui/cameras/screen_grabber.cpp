#include "ui/cameras/screen_grabber.h"

#include "engine/app/screen.h"
#include "engine/draw/draw.h"
#include "engine/draw/same_picture.h"

COMPONENT(ScreenGrabber)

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

void ScreenGrabber::CopyScreen(Asset<RenderTarget>& texture) {
  const int width = Screen::WindowWidth(), height = Screen::WindowHeight();
  if (!texture) texture = std::make_shared<RenderTarget>(width, height, TargetFormat{}, "Grab");
  if (texture->PixelWidth() != width || texture->PixelHeight() != height) texture->Resize(width, height);
  Draw::Blit(Draw::ScreenTarget(), texture.Get());
}
