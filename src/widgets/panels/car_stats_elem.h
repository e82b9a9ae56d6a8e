// The small badge with a car's tier, on its colour, and its index: the template "CommonUI/CarStatsElem".
#pragma once

#include <array>

#include "cars/physics/e_car_tier.h"
#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;
class TextSprite;
class UiPiece;

class CarStatsElem : public Component {
 public:
  void Set(eCarTier tier, int performanceIndex) { Set(tier, std::to_string(performanceIndex)); }
  void Set(eCarTier tier, const std::string& customText);
  void SetTierOnly(eCarTier tier);

  void Show(bool show) { Owner()->SetActive(show); }
  void SetAlpha(float alpha);
  void SetBrightness(float brightness);
  void SetScale(float scale) { Owner()->SetLocalScale(scale); }
  void SetPositionWithTopLeftAnchor(float x, float y);
  void SetClipPos(float clipPos);  // hides what lies above this height of the screen, from -1 to 1
  float Width() const;

 private:
  void OnCreate() override;
  std::array<UiPiece*, 4> Parts() const;

  Ref<Sprite> ColouredBackground, Background;
  Ref<TextSprite> txtClass, txtPI;

  std::array<Colour, 4> mColours{Colours::White, Colours::White, Colours::White, Colours::White};

  FIELDS(Component, ColouredBackground, Background, txtClass, txtPI)
};
