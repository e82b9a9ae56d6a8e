// The common tile of menus: a button as large as the tile, a light behind it while it is pressed, and a
// divider at each side.
#pragma once

#include "ui/lists/pressable_list_item.h"

class Sprite;

class GenericListItem : public PressableListItem {
 public:
  enum Options {
    None = 0,
    RoundLeft = 1,  // the first and the last of a row
    RoundRight = 2,
    ShouldToUpper = 4,
    ShowRightDivider = 8,
    ShowLeftDivider = 16
  };
  friend constexpr Options operator|(Options a, Options b) {
    return static_cast<Options>(static_cast<int>(a) | static_cast<int>(b));
  }

  void SetWidth(float width);  // lays the tile out
  void Show() override;
  void Hide() override;
  void OnClick() override;

 protected:
  void BaseCreate(float width, Options options);
  bool Has(Options option) const { return (mOptions & option) == option; }
  void AdjustForNewPressedState() override;

  Ref<Sprite> CentralSprite;  // as high as the tile; never seen
  Ref<Sprite> CentralSpriteHit, LeftEdge, RightEdge;
  Ref<Sprite> LeftSpacer, RightSpacer, LeftSpacerHit, RightSpacerHit;

 private:
  Options mOptions = None;

  FIELDS(PressableListItem, CentralSprite, CentralSpriteHit, LeftEdge, RightEdge, LeftSpacer, RightSpacer,
         LeftSpacerHit, RightSpacerHit)
  METHODS(PressableListItem, OnClick)
};
