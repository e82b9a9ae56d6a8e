// What an offer costs, beside what its parts would cost, crossed out, and the saving on a seal.
#pragma once

#include "engine/object/component.h"

class Sprite;
class TextSprite;

class OfferPriceTag : public Component {
 public:
  // By the products' codes. False, and nothing is shown, unless all of them are on sale.
  bool Show(const std::string& offer, const std::vector<std::string>& parts);

  static int SavingPercent(double before, double now);

 private:
  Ref<TextSprite> OldPrice, NewPrice, DiscountPercent;
  Ref<Sprite> CrossOut;
  Ref<SceneObject> Seal;
  float PriceWidth = 0.7f;  // the room for each

  FIELDS(Component, OldPrice, NewPrice, DiscountPercent, CrossOut, Seal, PriceWidth)
};
