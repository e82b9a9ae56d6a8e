// A swatch of paint in two colours, with a padlock and NEW.
#pragma once

#include "engine/kit/sprite.h"
#include "ui/lists/pressable_list_item.h"

class ColourSwatchListItem : public PressableListItem {
 public:
  void Create(Colour colour1, Colour colour2, int colourIndex);
  Colour Colour1() const { return mColour1; }
  Colour Colour2() const { return mColour2; }
  int ColorIndex() const { return mIndex; }

  // The screen sets them after its activation, which takes them away.
  void Lock() { LockedIcon->SetShown(true); }
  bool IsLocked() const { return LockedIcon->IsShown(); }
  void ShowNew(bool show) { NewIcon->SetShown(show); }

  void AdjustToBe(BaseRuntimeControl::State state) override;
  void Show() override;
  void Hide() override { Pressed = false; }
  void OnActivate() override;
  void OnClick() override;

 private:
  void OnFrame() override;

  Ref<Sprite> Swatch, LockedIcon, NewIcon;

  Colour mColour1, mColour2;
  int mIndex = 0;

  FIELDS(PressableListItem, Swatch, LockedIcon, NewIcon)
  METHODS(PressableListItem, OnClick)
};
