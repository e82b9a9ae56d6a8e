// Keeps a sprite as wide as the screen.
// Would be used by a template with a bar across the screen.
#pragma once

#include "engine/object/component.h"
#include "ui/backgrounds/full_screen_sprite.h"

class SpriteWidthUpdater : public Component {
 private:
  void OnStart() override;
};
