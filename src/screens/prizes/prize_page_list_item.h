// A page of the gallery of prize cars: three tiles in a row. Template: "ListItems/PrizePage".
#pragma once

#include <span>

#include "engine/draw/pictures/texture.h"
#include "ui/lists/list_item.h"

class Blockeriser;
class Button;
class CarStatsElem;
class Sprite;
class TextSprite;

// A car's photo with the pieces that the player has, its name and its tier; or an empty place for one.
class SinglePrizeListItem : public Component {
 public:
  Event<SinglePrizeListItem*> Tap;

  void Setup(const std::string& carKey);
  void SetHighlighted(bool highlighted);
  const std::string& Key() const { return mCarKey; }
  bool IsNull() const { return mCarKey.empty(); }
  bool IsUnderMouse() const;

  int PiecesUncovered = 0;

 private:
  void SetupCar(Asset<Texture> carTexture);
  void OnTap() { Tap(this); }

  Ref<SceneObject> Tile, EmptyPlace;
  Ref<Button> HitBox;
  Ref<TextSprite> CarName, PiecesText;
  Ref<Sprite> Highlight, ProgressBar;
  Ref<CarStatsElem> PPElem;
  Ref<Blockeriser> ourBlockeriser;

  std::string mCarKey;

  FIELDS(Component, Tile, EmptyPlace, HitBox, CarName, PiecesText, Highlight, ProgressBar, PPElem,
         ourBlockeriser)
  METHODS(Component, OnTap)
};

class PrizePageListItem : public ListItem {
 public:
  static constexpr size_t NUM_PRIZES_ON_PAGE = 3;

  void Create(std::span<const std::string> carNames, Vector2 pageSize);
  SinglePrizeListItem* GetPrizeItem(size_t index) const { return Prizes.at(index); }
  SinglePrizeListItem* TappedPrize() const { return mTapped; }  // while its tap is raised; null for a key's

  void Show() override { _thisIsGreyedOut = _thisIsDisabled = false; }
  void Hide() override {}

 private:
  void OnChildTap(SinglePrizeListItem* prize);

  std::vector<Ref<SinglePrizeListItem>> Prizes;
  float TileWidth = 1.89f;  // as it is drawn; on a narrow page it shrinks

  Ref<SinglePrizeListItem> mTapped;

  FIELDS(ListItem, Prizes, TileWidth)
};
