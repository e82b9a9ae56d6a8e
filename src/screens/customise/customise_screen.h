// The menu between the workshop and the shops for paint, liveries and the number plate.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "social/social_controller.h"
#include "ui/popups/bubble_message.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class BasicMenuListItem;
class ShareCarButton;

class CustomiseScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(MenuItems, Paint, Livery, NumberPlate)

  static inline bool ShowBackMessage = false;  // from the free livery until the player has found the way back

  ScreenKey ID() const override { return ScreenID::Customise; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  BubblePlace GetFreeLiveryToolTipPos() const;

 private:
  void PopulateItemLists() override;
  void OnItemClick(ListItem* item) override;
  void OnFrame() override;
  void ShowBadges();
  BasicMenuListItem* Tile(MenuItems item) const;

  std::vector<Asset<Texture>> MenuItemTexturesHit;  // by tile
  Ref<ShareCarButton> Sharing;

  static inline MenuItems mLastTile = MenuItems::Paint;  // has the keys when he comes back from it
  SocialTriggers mLastKnownTrigger = SocialTriggers::None;

  FIELDS(VexaCarouselScreen, MenuItemTexturesHit, Sharing)
};
