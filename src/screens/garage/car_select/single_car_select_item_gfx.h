// What is seen of one place among the player's cars: a photograph, taped to the wall a little askew.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/object/component.h"

class Button;
class CarStatsElem;
class Sprite;
class TextSprite;

class SingleCarSelectItemGFX : public Component {
 public:
  void SetToDefaults();  // an empty frame
  void LayOut(Vector2 size, float pictureSize);
  void SetBrightness(float ofCard, float ofBadge);
  void FadeInPatch(const Asset<Texture>& picture);
  void OnTap() { Tap(); }

  Callback<> Tap;
  Ref<TextSprite> CarName, ArrivalText, DeliveryText;
  Ref<CarStatsElem> PPElem;
  Ref<SceneObject> LoadingSpinner, Padlock, Truck;

 private:
  void OnCreate() override;
  void OnFrame() override;

  Ref<Button> HitBox;
  Ref<Sprite> Patch, Bg;
  std::vector<Ref<Sprite>> Tape;  // one of them is shown

  Ref<Sprite> mTape;
  float mTapeOffset = 0;  // as a share of the width

  FIELDS(Component, CarName, ArrivalText, DeliveryText, PPElem, LoadingSpinner, Padlock, Truck, HitBox, Patch,
         Bg, Tape)
  METHODS(Component, OnTap)
};
