/*
 * Shows a carousel of tiles for paint, liveries and the number plate, each of which pushes another
 * screen. One index ties together the table of tiles, the values of MenuItems and the items of the
 * list. The chosen tile lives in mLastTile: FirstTile sets it on a fresh entry, a click changes
 * it, and PopulateItemLists reads it, so that coming back finds the same tile chosen.
 */
#include "screens/customise/customise_screen.h"

#include "economy/special_offers_controller.h"
#include "handover/guidance.h"
#include "profile/player_profile.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/share_car_button.h"
#include "ui/lists/static_list.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/tiles/vexa_carousel_item_builder.h"

COMPONENT(CustomiseScreen)

namespace {

struct TileSpec {
  const char* Text;
  GenericListItem::Options Options;
  ScreenKey LeadsTo;
};
// The order must be that of MenuItems and of MenuItemTexturesHit: the place in this table is used
// as the index into both. A new tile needs an entry in each.
constexpr TileSpec kTiles[] = {
    {"TEXT_MENU_ICON_PAINTSHOP", kDividedTile | GenericListItem::ShowLeftDivider, ScreenID::PaintCustomise},
    {"TEXT_MENU_ICON_PAINT", kDividedTile | GenericListItem::ShowLeftDivider, ScreenID::LiveryCustomise},
    {"TEXT_MENU_ICON_NUMBERPLATE", kDividedTile, ScreenID::NumberPlate},
};

CustomiseScreen::MenuItems FirstTile() {
  using enum CustomiseScreen::MenuItems;
  // The other two tiles are greyed out for a boss's car, so this is the one left to begin on.
  if (Player().GetCurrentCar()->IsBossCar()) return NumberPlate;
  return Ask::CurrentObjective() == ObjectiveEnum::OfferFreeLivery ? Livery : Paint;
}

}  // namespace

void CustomiseScreen::OnActivate(bool alreadyOnStack) {
  // Set before the base class is called, so that it is ready whenever the lists are filled. On a
  // return the old choice stays.
  if (!alreadyOnStack) mLastTile = FirstTile();
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  GarageCameraManager::Hold(Holding::Nothing);
  // A nag that already stands on entry counts as known, so OnFrame does not take it for a new one.
  mLastKnownTrigger = SocialController::CurrentSocialNag();
  // Reaches into the carousel's items, so they must have been added by now.
  ShowBadges();
  if (ShowBackMessage) CommonUI::Instance()->ShowBackMessage();
}

void CustomiseScreen::ShowBadges() {
  if (const CarGaragePtr car = Player().GetCurrentCar(); !car->IsBossCar()) {
    Tile(MenuItems::Paint)->ShowNew(car->HasNewPaint());
    Tile(MenuItems::Livery)->ShowNew(car->HasNewLiveries());
  }
  const SpecialOffer* offer = SpecialOffersController::GetCurrentOffer();
  // There may be no offer at all, and then no tile gets an overlay.
  if (!offer) return;
  using enum SpecialOffer::OfferType;
  if (offer->Type == LiveryCost || offer->Type == LiveryBonus)
    Tile(MenuItems::Livery)->ShowSpecialOfferOverlay(true, -0.1f);
  if (offer->Type == Plates) Tile(MenuItems::NumberPlate)->ShowSpecialOfferOverlay(true, -0.1f);
}

void CustomiseScreen::OnDeactivate() {
  VexaCarouselScreen::OnDeactivate();
  CarSnapshotManager::Instance().ClearUnusedSnapshots(*Player().GetCurrentCar());
  CommonUI::Instance()->HideBackMessage();
}

void CustomiseScreen::RequestBackup() {
  VexaCarouselScreen::RequestBackup();
  // OnActivate reads this, so after a request to back up, the message is not shown the next time
  // either.
  ShowBackMessage = false;
}

void CustomiseScreen::OnFrame() {
  const SocialTriggers trigger = SocialController::CurrentSocialNag();
  // The exchange stores the new trigger and gives back the old one, so the suggestion is made only
  // in the frame in which the trigger turns into NewNumberPlate. If the other conditions fail in
  // that frame, it is not made later for the same change.
  if (std::exchange(mLastKnownTrigger, trigger) != trigger && trigger == SocialTriggers::NewNumberPlate &&
      SocialController::TwitterSupportedAndLoggedIn() && !GarageCameraManager::Instance()->IsZoomedIn())
    Sharing->Suggest("TEXT_TWEETNAG_LICENCE");
}

// ---- Tiles

void CustomiseScreen::PopulateItemLists() {
  VexaCarouselScreen::PopulateItemLists();
  for (size_t i = 0; i < std::size(kTiles); ++i)
    VexaCarouselItemBuilder::AddBasicMenuItemToList(CarouselList(), static_cast<int>(i), kTiles[i].Text,
                                                    MenuItemTexturesHit.at(i), kTiles[i].Options);
  // The choice goes by index, so the tiles have to be in the list first.
  GetStaticList()->SetSelectedIndex(static_cast<int>(mLastTile));
  MarkAllItemsAddedToCarousels();
  CreateCrosshair("Misc/Buckle");
  for (const MenuItems item : {MenuItems::Paint, MenuItems::Livery})
    Tile(item)->GreyOutThisItem(Player().GetCurrentCar()->IsBossCar());
}

BasicMenuListItem* CustomiseScreen::Tile(MenuItems item) const {
  // The cast checks nothing: it relies on this list holding only the basic menu items that
  // PopulateItemLists adds.
  return static_cast<BasicMenuListItem*>(CarouselList()->GetItem(static_cast<int>(item)));
}

BubblePlace CustomiseScreen::GetFreeLiveryToolTipPos() const {
  return {Tile(MenuItems::Livery)->Owner(), {0, 0.4f, 0}};
}

void CustomiseScreen::OnItemClick(ListItem* item) {
  if (!IsCarouselShowing()) return;
  const int index = static_cast<BasicMenuListItem*>(item)->Index();
  // Noted before the push, so that the choice is kept when the player comes back from the screen
  // it leads to.
  mLastTile = static_cast<MenuItems>(index);
  VexaScreenManager::Instance()->PushScreen(kTiles[index].LeadsTo);
}
