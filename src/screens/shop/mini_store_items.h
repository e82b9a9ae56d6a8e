// What only the tiles of the mini store have.
#pragma once

#include "engine/base/curve.h"
#include "screens/shop/shop_list_item.h"

// Pays with the gold that the player has.
class MiniStoreUseGoldItem : public ShopListItem {
 public:
  void Create(int goldValue);
  void OnClick() override { Tap(this); }
};

// A pulse of light behind the tile that is recommended.
class MiniStoreItemGlow : public Component {
 public:
  void StartGlow() { StartRoutine(Glow()); }

 private:
  void OnCreate() override { UpdateColor(0); }
  Routine Glow();
  void UpdateColor(float placeOnCurve);

  Ref<Sprite> glowRenderer;
  Curve glowCurve;
  float glowDuration = 1;
  Colour startColor, endColor;

  FIELDS(Component, glowRenderer, glowCurve, glowDuration, startColor, endColor)
};
