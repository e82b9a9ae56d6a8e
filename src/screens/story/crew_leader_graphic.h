// The portrait of a character with his name.
//
// STAND-IN: only the portrait, without a screen that owns it.
#pragma once

#include "engine/draw/texture.h"
#include "engine/object/component.h"

class CrewProgressionScreen;
class Sprite;

class CrewLeaderGraphic : public Component {
 public:
  // Outside the crews' own screen there is none to give.
  void LoadPortrait(const Asset<Texture>& texture, CrewProgressionScreen* screen);

 private:
  Ref<Sprite> Portrait;
};
