// In a corner of every screen, for as long as what the player does can't be saved.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

class NotSavedSign : public Component {
 private:
  void OnFrame() override;

  Ref<SceneObject> Sign;
  Ref<Sprite> Back;
  Ref<TextSprite> Text;

  FIELDS(Component, Sign, Back, Text)
};
