// By how much the player's respect points are raised at present, and a row for each bonus that has a share in it.
#pragma once

#include "economy/rp_bonus_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class RPBoostListItem;
class Sprite;
class TextSprite;
class VerticalList;
class WindowPaneBatched;

class RPInfoScreen : public VexaCarouselScreen {
 public:
  ScreenKey ID() const override { return ScreenID::RPInfo; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void OnFrame() override;
  void OnLateFrame() override;
  void PopulateItemLists() override;
  void AddRPBoostItemToList(const RPBonus& bonus);
  void ShowTotal();
  VerticalList& RPBreakdownList() const;

  Ref<TextSprite> RPBoostPercentageText, RPBoostDescriptionText;
  Ref<ListItem> ListHeader;
  Ref<ListItem> NoBonusRow;  // in place of the others
  Ref<WindowPaneBatched> Background;
  Ref<Sprite> BackgroundHeader;
  Colour ScreenAccentColour = Colours::White;

  FIELDS(VexaCarouselScreen, RPBoostPercentageText, RPBoostDescriptionText, ListHeader, NoBonusRow,
         Background, BackgroundHeader, ScreenAccentColour)
};
