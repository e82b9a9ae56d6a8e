// The title of a feature car's race, shown before its start. Other races have none.
#pragma once

#include "engine/object/asset.h"
#include "engine/object/component.h"

class AnimLoader;
class BannerConfig;
class Sprite;
class TextSprite;
class Texture;

class RaceHUDBanner : public Component {
 public:
  void Show();
  void Hide();

 private:
  void OnCreate() override;

  Ref<Sprite> Background;  // the texts lie below its object
  Ref<TextSprite> TopText, TopTextShadow, BottomText, BottomTextShadow;
  Ref<AnimLoader> Animations;
  float WidestText = 3.4f;

  Ref<BannerConfig> mConfig;  // null without a banner
  Asset<Texture> mPicture;
  std::string mChampionship, mRace;
  bool mIsShowing = false;

  FIELDS(Component, Background, TopText, TopTextShadow, BottomText, BottomTextShadow, Animations, WidestText)
};
