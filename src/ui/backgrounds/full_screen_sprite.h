// Keeps the sprite on its object as large as the screen.
#pragma once

#include "engine/object/component.h"

class FullScreenSprite : public Component {
 public:
  void ResizeSprite();

  bool KeepAspectRatio = false;  // covers the screen and reaches beyond it, in place of being stretched

 private:
  void OnCreate() override;
  void OnStart() override { ResizeSprite(); }  // a screen may only have chosen its picture since then

  FIELDS(Component, KeepAspectRatio)
};
