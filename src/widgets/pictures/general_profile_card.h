// A character's card: a frame of any size, with the portrait standing on a plate that bears the name.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class TextSprite;

class GeneralProfileCard : public Component {
 public:
  void LoadPortrait(const Asset<Texture>& portrait, const std::string& name);
  void UnloadProtrait();  // the name stays

  float Width = 1.9f, Height = 2.1f;

 private:
  Asset<Texture> textureTopLeft, textureTop, textureLeft;  // mirrored for the other corners and edges
  Asset<Texture> textureBlack, textureGrey;
  Ref<TextSprite> Name;

  Ref<SceneObject> mPieces;

  FIELDS(Component, Width, Height, textureTopLeft, textureTop, textureLeft, textureBlack, textureGrey, Name)
};
