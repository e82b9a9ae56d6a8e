/*
 * Lays out the shop's front page and sends each tap on to what it leads to. Activation hooks up
 * the taps, sets the texts by what is on sale, places the tiles and then lets the bundle offer
 * decide who gets the upper left corner. Gold and cash lead to the same shop screen, which learns
 * from Handover::Shop which of them was wanted.
 */
#include "screens/shop/shop_overview_screen.h"

#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/kit/text_sprite.h"
#include "handover/shop.h"
#include "net/polled_network_state.h"
#include "offers/bundle_offer_database.h"
#include "offers/product_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/panels/shop_overview_button.h"

COMPONENT(ShopOverviewScreen)

static Ref<DummyTextButton> ButtonOf(const ShopOverviewButton& tile) {
  return tile.Owner()->GetBelow<DummyTextButton>(true);
}

void ShopOverviewScreen::OnActivate(bool) {
  GoldButton->Tap.Add(this, &ShopOverviewScreen::OnGold);
  CashButton->Tap.Add(this, &ShopOverviewScreen::OnCash);
  StarterPackButton->Tap.Add(this, &ShopOverviewScreen::OnBundleOffer);
  SayWhatIsOnSale();
  LineUpForCurrentRes();
  Screen::Resized.Add(this, &ShopOverviewScreen::LineUpForCurrentRes);
  Chooser->Offer({ButtonOf(*StarterPackButton), ButtonOf(*CashButton), ButtonOf(*GoldButton)}, 1);
  // The offer may put up its popup as soon as the page opens; its answer also tells whether its
  // tile is shown.
  SetStarterPackButtonAndLogo(BundleOfferDatabase::Instance().ShowPopupIfValid());
}

// No button promises packs where there are none.
void ShopOverviewScreen::SayWhatIsOnSale() {
  // The whole list is asked, not one currency, so both tiles get the same label.
  const bool isOpen = !ProductManager::ProductsOnSale().empty();
  NoteText->Text = LocalisationManager::Translate(isOpen ? "TEXT_SHOP_NOTE_OPEN" : "TEXT_SHOP_NOTE_EMPTY");
  for (ShopOverviewButton* tile : {GoldButton, CashButton})
    ButtonOf(*tile)->SetText(isOpen ? "TEXT_SHOP_SEE_PACKS" : "TEXT_SHOP_HOW_TO_EARN", false, true);
}

// Exactly one of the two is active, because LineUpForCurrentRes puts both in the same place.
void ShopOverviewScreen::SetStarterPackButtonAndLogo(bool offerAvailable) {
  StarterPackButton->Owner()->SetActive(offerAvailable);
  Logo->SetActive(!offerAvailable);
}

// Two rows and two columns, with even gaps around them; in a wide window they stay together.
void ShopOverviewScreen::LineUpForCurrentRes() {
  const Vector2 screen(GUICamera::ScreenWorldWidth(), GUICamera::ScreenWorldHeight()),
      tile = GoldButton->Size();
  const float bar = CommonUI::Instance()->NavBar()->GetHeight();
  // In height, the bar, two tiles and three equal gaps fill the screen. With a screen of 16 by 10,
  // a bar of 1 and tiles of 5 by 3, the gap is 1; the columns then stand at -3 and 3, the rows at
  // 1.5 and -2.5.
  const float gap = (screen.y - bar - 2 * tile.y) / 3;
  // The gap between the columns is never wider than that between the rows, which keeps the tiles
  // together.
  const float right = (tile.x + std::min((screen.x - 2 * tile.x) / 3, gap)) / 2, left = -right;
  const float upper = (screen.y - tile.y) / 2 - bar - gap, lower = upper - tile.y - gap;
  const std::pair<SceneObject*, Vector2> places[] = {{Logo, {left, upper}},
                                                     {StarterPackButton->Owner(), {left, upper}},
                                                     {Note, {left, lower}},
                                                     {CashButton->Owner(), {right, upper}},
                                                     {GoldButton->Owner(), {right, lower}}};
  for (const auto& [object, place] : places) {
    object->SetLocalPosition({place, 0});
    SceneObjectHelper::MakeLocalPositionPixelPerfect(object);
  }
}

static void OpenShop(ShopItemType wanted) {
  // The handover is written before the push, since the shop reads from it what to show.
  Handover::Shop.InitialiseForSelectPurchase(wanted);
  VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
}
void ShopOverviewScreen::OnGold() {
  OpenShop(ShopItemType::Gold);
}
void ShopOverviewScreen::OnCash() {
  OpenShop(ShopItemType::Cash);
}

void ShopOverviewScreen::OnBundleOffer() {
  if (PolledNetworkState::IsNetworkConnected())
    BundleOfferDatabase::Instance().ShowPopupIfValid();
  else
    PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Shop/NoNetwork"));
}
