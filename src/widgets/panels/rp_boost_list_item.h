// A row that tells of one bonus on respect points: why it is given, for how long, and how much. Whoever makes it
// from "ListItems/RPBoostListItem" sets its values before its first frame.
#pragma once

#include "economy/rp_bonus_manager.h"
#include "ui/lists/list_item.h"

class Sprite;
class TextSprite;

class RPBoostListItem : public ListItem {
 public:
  void SetColour(Colour colour);  // of its bar
  void SetBarFill(float share);

  RP_BONUS_TYPE BonusType = RP_BONUS_TYPE::INVALID;
  float Multiplier = 0;
  std::optional<RPBonusWindow> bonusWindow;  // a card's; the other kinds find their own

 private:
  void OnStart() override;
  void OnFrame() override;

  Ref<Sprite> MainIcon, BarBackground, BarFill;
  Ref<TextSprite> ItemDescriptionText, ItemCountText, ItemRPPercentageText;

  FIELDS(ListItem, MainIcon, BarBackground, BarFill, ItemDescriptionText, ItemCountText, ItemRPPercentageText)
};
