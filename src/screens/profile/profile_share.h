// The player's card as one picture, to be shared. It is laid out far from everything else, with a camera of its own.
#pragma once

#include "engine/draw/pictures/image.h"
#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Camera;
class PlayerInfo;
class Sprite;
class StatBox;
class TextSprite;

class ProfileShare : public Component {
 public:
  static constexpr int Width = 1024, Height = 700;

  static std::string MilesString(float miles);  // the fewer decimals, the more there are

  // After the frame's drawing. His car is on it once its picture has come.
  Image Render(const PlayerInfo& card, const std::string& username, const Asset<Texture>& avatar);

 private:
  void OnCreate() override;
  void CarSnapshotGenerated(Asset<Texture> picture);
  void ShowFigures(const PlayerInfo& card, const Colour& colour);
  Image TakePicture();

  Ref<Camera> RenderCamera;
  Ref<Sprite> Card, AvatarPicture, CarSnapshot;
  Ref<TextSprite> Username, Byline;
  std::vector<Ref<StatBox>> Figures;

  FIELDS(Component, RenderCamera, Card, AvatarPicture, CarSnapshot, Username, Byline, Figures)
};
