// What the player shares of a car that has just come. He may be anywhere, so it covers the screen while the picture is
// taken. The template is "Garage/NewCarPhoto".
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Sprite;
class TextSprite;

class NewCarPhoto : public Component {
 public:
  static void Share(const std::string& carKey);

 private:
  void Take(const std::string& carKey);
  void Show(Asset<Texture> picture);

  Ref<Sprite> Car;
  Ref<TextSprite> Name;
  Ref<SceneObject> Stage;

  std::string mName;

  FIELDS(Component, Car, Name, Stage)
};
