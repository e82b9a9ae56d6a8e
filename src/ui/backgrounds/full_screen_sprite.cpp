/*
 * Sizes the sprite to the camera's view at creation, at the start and whenever the screen is
 * resized.
 */
#include "ui/backgrounds/full_screen_sprite.h"

#include "engine/app/screen.h"
#include "engine/kit/sprite.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(FullScreenSprite)

void FullScreenSprite::OnCreate() {
  ResizeSprite();
  Screen::Resized.Add(this, &FullScreenSprite::ResizeSprite);
}

void FullScreenSprite::ResizeSprite() {
  const Ref sprite = Get<Sprite>();
  Vector2 size(GUICamera::ScreenWorldWidth(), GUICamera::ScreenWorldHeight());
  if (const Texture* picture = sprite->Shown(); picture && KeepAspectRatio) {
    const float aspect = static_cast<float>(picture->Width()) / static_cast<float>(picture->Height());
    // A view of 20 by 10 with a picture of aspect 1.6 becomes 20 by 12.5, so no edge stays bare.
    if (size.x / size.y > aspect)
      size.y = size.x / aspect;
    else
      size.x = aspect * size.y;
  }
  sprite->SetSize(size.x, size.y);
}
