// More of what full_screen_sprite.h has, for content to come: no template uses them yet.
#pragma once

#include "engine/object/component.h"
#include "ui/backgrounds/full_screen_sprite.h"

// As wide as the screen, once, when it starts.
class SpriteWidthUpdater : public Component {
 private:
  void OnStart() override;
};
