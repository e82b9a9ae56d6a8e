/*
 * Stretches the sprite on its own object to the screen's world width, once at start.
 */
#include "ui/spare/sprite_width_updater.h"

#include "engine/kit/sprite.h"
#include "ui/cameras/gui_camera.h"

COMPONENT(SpriteWidthUpdater)

void SpriteWidthUpdater::OnStart() {
  if (const Ref sprite = Get<Sprite>()) sprite->SetWidth(GUICamera::ScreenWorldWidth());
}
