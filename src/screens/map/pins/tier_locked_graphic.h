// The sign over a district that isn't open yet.
#pragma once

#include "engine/kit/text_sprite.h"

class TierLockedGraphic : public Component {
 public:
  void Setup(const std::string& title);

 private:
  Ref<TextSprite> TierTitle;

  FIELDS(Component, TierTitle)
};
