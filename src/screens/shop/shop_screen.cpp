/*
 * Runs the shop as a small state machine over what Handover::Shop asks for. Activation sets
 * Initialisation; once the screen manager is idle, FollowStore checks network and products each
 * frame and moves on to the wares or to a notice. SetState is the one place that shows and hides
 * the parts, and it builds the wares when they first appear. Taps, keys, the panels' buttons and
 * the automatic purchase all end in Buy, which holds the screen in Purchasing until
 * OnPurchaseEnded brings it back.
 */
#include "screens/shop/shop_screen.h"

#include "career/boost_nitrous.h"
#include "core/metrics_log.h"
#include "economy/iap_database.h"
#include "engine/app/screen.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/guidance.h"
#include "handover/story.h"
#include "net/polled_network_state.h"
#include "profile/player_profile.h"
#include "screens/shop/shop_notice.h"
#include "screens/shop/shop_page_list_item.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/desk_keys.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/panels/pips_element.h"

COMPONENT(ShopScreen)

namespace {

constexpr size_t kOnPage = ShopPageListItem::NUM_ITEMS_ON_PAGE;

// Read afresh from the handover at each call and not kept in the screen, so the free functions
// below can use it after the shop has gone.
ShopItemType Mode() {
  return Handover::Shop.ItemTypeToShow;
}
bool SellsPacks() {
  return Mode() == ShopItemType::Cash || Mode() == ShopItemType::Gold;
}
bool IsRenewal() {
  return Handover::Shop.PurchaseTypeToShow == ShopPurchaseType::Renew;
}

std::vector<ProductData> ProductsOf(ShopItemType type) {
  const IAPConfiguration& team = IAPDatabase::Instance().Configuration;
  switch (type) {
    case ShopItemType::Cash:
      return ProductManager::ProductsOnSale("cash");
    case ShopItemType::Gold:
      return ProductManager::ProductsOnSale("gold");
    case ShopItemType::SuperNitro:
      return ProductManager::ProductsOnSale("super");
    case ShopItemType::RaceCrew:
      return ProductManager::ProductsOnSale(IsRenewal() ? team.WholeTeamRenewalProductCode
                                                        : team.WholeTeamConsumableProductCode);
    case ShopItemType::DirectPurchase:
      if (const auto product = ProductManager::ProductOnSale(Handover::Shop.DirectPurchaseIdentifier))
        return {*product};
  }
  // A type without a case, or a direct purchase that isn't on sale, gives an empty list, which
  // callers take as nothing to sell.
  return {};
}

// ---- When a purchase has ended. The shop may be gone by the time that the player answers.

void PopShop() {
  const Ref screens = VexaScreenManager::Instance();
  // Pops only when the shop is on top, so a late or second call can't close another screen.
  if (screens->PeekScreen() == ScreenID::Shop) screens->PopScreen();
}

// What belongs to a payment, wherever he is by then.
Callback<> WhatIsBooked() {
  if (Mode() == ShopItemType::DirectPurchase) return Handover::Shop.DirectPurchasePaid;
  if (Mode() != ShopItemType::SuperNitro) return nullptr;
  return {nullptr,
          [tier = Handover::Story.TierForChallenge] { Player().SetSuperNitrousPurchaseForTier(tier, true); }};
}

// The shop isn't closed here: FollowStore does that once HaveBoostNitrous says that he has it.
void OnJustBoughtSuperNitro() {
  Handover::Story.TryGotoRace = true;
}

void OnJustBoughtRaceCrew() {
  // The shop is popped before the push, or it would stay on the stack beneath the crew's screen.
  // If that screen is on the stack already, no second one is pushed.
  PopShop();
  const Ref screens = VexaScreenManager::Instance();
  if (!screens->IsScreenOnStack(ScreenID::ConsumableOverview))
    screens->PushScreen(ScreenID::ConsumableOverview);
}

// The shop goes first: the callbacks may change screens, too.
void OnJustBoughtDirectPurchase() {
  PopShop();
  Handover::Shop.DirectPurchaseCallback();
}
// Ends a direct purchase that brought nothing: it failed, ended without a payment, or the product
// wasn't on sale.
void OnPurchaseFinishedExit() {
  PopShop();
  Handover::Shop.DirectPurchaseCallbackFailed();
}

// After cash or gold nothing follows, and the player stays at the shelves.
Callback<> WhatFollowsPurchase() {
  if (Mode() == ShopItemType::SuperNitro) return &OnJustBoughtSuperNitro;
  if (Mode() == ShopItemType::RaceCrew) return &OnJustBoughtRaceCrew;
  if (Mode() == ShopItemType::DirectPurchase) return &OnJustBoughtDirectPurchase;
  return nullptr;
}

// What follows does so however the popup ends.
void Say(PopUp popUp, const Callback<>& whatFollows) {
  popUp.ConfirmAction = popUp.KillAction = whatFollows;
  // If the popup can't be shown, nobody will answer it, so what follows is done at once.
  if (!PopUpManager::Instance()->TryShowPopUp(popUp)) whatFollows();
}

}  // namespace

std::vector<ProductData> ShopScreen::FilterProductList(ShopItemType type) {
  std::vector<ProductData> products = ProductsOf(type);
  // Stable, so packs with the same SortIndex keep the order in which ProductManager gave them.
  std::ranges::stable_sort(products, {}, [](const ProductData& each) { return each.Product.SortIndex; });
  return products;
}

std::string ShopScreen::GetLocalisedTime(int minutes) {
  // Whole hours only: 59 is told in minutes, 60 as 1 hour, and 90 as 1 hour too.
  return minutes >= 60 ? LocalisationManager::Format("TEXT_UNITS_TIME_HOURS", minutes / 60)
                       : LocalisationManager::Format("TEXT_UNITS_TIME_MINUTES", minutes);
}

void ShopScreen::OnActivate(bool alreadyOnStack) {
  TouchManager::Instance()->SetGesturesEnabled(true);
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  SetState(State::Initialisation);
  if (Ask::CurrentObjective() == ObjectiveEnum::IntroduceCarDealer) Log::AnEvent(Events::TapToShop);
  if (const Ref wall = VexaScreenManager::Instance()->GetTiledBackground())
    GetHorizontalList()->OnItemMoveEvent.Add(wall, &TiledBackground::SetTextureOffset);
  Screen::Resized.Add(this, &ShopScreen::OnScreenResize);
  // A purchase at once is made once: coming back to it, there is nothing to see.
  if (alreadyOnStack && Mode() == ShopItemType::DirectPurchase) AfterActivation(&PopShop);
}

void ShopScreen::OnFrame() {
  const bool isIdle = VexaScreenManager::Instance()->CurrentState() == ScreenManager::State::IDLE;
  // Purchasing is left out, so that a lost network can't take the screen out of a payment under
  // way; OnPurchaseEnded does that.
  if (isIdle && mState != State::None && mState != State::Purchasing) FollowStore();
  if (isIdle && mState == State::ChooseAProduct && !mPacks.empty()) FollowKeys();
}

// The order of the cases matters. Super nitrous already owned closes the shop whatever the network
// does, and a lost network comes before any look at the products.
void ShopScreen::FollowStore() {
  ShopSelectionType& selection = Handover::Shop.SelectionTypeToUse;
  if (Mode() == ShopItemType::SuperNitro && BoostNitrous::HaveBoostNitrous()) {
    PopShop();
  } else if (Store::Active && !PolledNetworkState::IsNetworkConnected()) {
    // Reached on every frame without a network; SetState returns early from the second time on.
    SetState(State::NoNetwork);
  } else if (mState == State::NoNetwork) {
    // The network is back. The shop closes rather than rebuild its shelves, and starts afresh when
    // it is next opened.
    PopShop();
  } else if (mState == State::Initialisation) {
    // Packs need wares of their own kind. For the panels and a direct purchase any product at all
    // will do here; if theirs is missing, OnBuyOnlyProduct says so when it comes to buying.
    const bool isEmpty = (SellsPacks() ? ProductsOf(Mode()) : ProductManager::ProductsOnSale()).empty();
    SetState(isEmpty ? State::ThereAreNoProducts : State::ChooseAProduct);
  } else if (selection == ShopSelectionType::Automatic && mState == State::ChooseAProduct &&
             !PopUpManager::Instance()->isShowingPopUp()) {
    // Written to the handover before buying, or the purchase would start again on a later frame
    // once the state is back at ChooseAProduct.
    selection = ShopSelectionType::Select;
    if (Mode() == ShopItemType::DirectPurchase) OnBuyOnlyProduct();
  }
}

// The way back stays open in every state: what is bought is credited without this screen.
void ShopScreen::SetState(State state) {
  const State before = std::exchange(mState, state);
  if (state == before) return;
  const bool showsWares = state == State::ChooseAProduct || state == State::Purchasing;
  Shelves->SetActive(showsWares && SellsPacks());
  SuperNitrousUI->SetActive(showsWares && Mode() == ShopItemType::SuperNitro);
  RaceCrewUI->SetActive(showsWares && Mode() == ShopItemType::RaceCrew);
  PleaseWait->SetActive(state == State::Purchasing);
  // The tiles in mPacks belong to the pages being emptied, and mChosen is an index into mPacks, so
  // all three go together.
  if (!showsWares) {
    EmptyUIListControls();
    mPacks.clear();
    mChosen.reset();
  }
  // Only from Initialisation: coming back from Purchasing keeps the pages and the chosen pack as
  // they were.
  if (showsWares && before == State::Initialisation) RebuildScreen();

  if (state == State::NoNetwork)
    Notice->Show("TEXT_SHOP_OFFLINE_TITLE", "TEXT_SHOP_SCREEN_NO_NETWORK", Mode());
  else if (state == State::ThereAreNoProducts)
    Notice->Show("TEXT_SHOP_EMPTY_TITLE", LocalisationManager::ToStoreID("TEXT_SHOP_SCREEN_NO_PRODUCTS"),
                 Mode());
  else
    Notice->Hide();
}

void ShopScreen::OnScreenResize() {
  // Going back to Initialisation empties the lists, and FollowStore fills them again for the new
  // width. In Purchasing this would open the way to a second purchase, so a resize then changes
  // nothing.
  if (mState == State::ChooseAProduct) SetState(State::Initialisation);
}

void ShopScreen::OnLeave() {
  PopShop();
  const Ref screens = VexaScreenManager::Instance();
  if (screens->PeekScreen() == ScreenID::ShopOverview) screens->PopScreen();
}

// ---- The wares

void ShopScreen::RebuildScreen() {
  if (SellsPacks())
    RebuildNormalProductListMenu();
  else if (Mode() != ShopItemType::DirectPurchase)
    RebuildPanel();
}

// The wider the window, the more is seen of the next page.
void ShopScreen::SetUpProductMenuForCurrentRes() {
  const float width = GUICamera::ScreenWorldWidth();
  // A window of 4:3 gives 0 and a page of 0.906 of the width; 16:9 gives 1 and 0.85. From about
  // 2.22:1 on it stays at 2, which is 0.794.
  const float wideness = Clamp((width / GUICamera::ScreenWorldHeight() - 4.0f / 3) * 2.25f, 0.0f, 2.0f);
  CarouselList()->DesiredMenuItemWidth = width * (0.906f + (0.85f - 0.906f) * wideness);
}

void ShopScreen::RebuildNormalProductListMenu() {
  PopulateItemLists();
  SetUpProductMenuForCurrentRes();
  HorizontalList& list = *GetHorizontalList();
  const std::vector<ProductData> products = FilterProductList(Mode());
  // Seven packs make pages of 3, 3 and 1. Only the last page may be short, so pack n is always on
  // page n / kOnPage, which the keys rely on.
  for (size_t first = 0; first < products.size(); first += kOnPage) {
    // The templates are indexed by the value of ShopItemType, so their order must follow the enum.
    const Ref page =
        ListItemTemplates.at(static_cast<size_t>(Mode()))->Build(list.Owner())->Get<ShopPageListItem>();
    const size_t count = std::min(kOnPage, products.size() - first);
    page->Create(std::span(products).subspan(first, count), Mode(), list.ItemWidth());
    for (size_t i = 0; i < count; ++i) mPacks.emplace_back(page->GetShopItem(i));
    AddListItem(0, page);
  }
  Pips->SetNumPips(list.NumItems());
  MarkAllItemsAddedToCarousels();
  Pips->SetActivePip(list.SelectedIndex());
  Heading->Text =
      LocalisationManager::Translate(Mode() == ShopItemType::Gold ? "TEXT_SHOP_GOLD" : "TEXT_SHOP_CASH");
}

void ShopScreen::RebuildPanel() {
  const std::vector<ProductData> products = FilterProductList(Mode());
  // Both panels get the price, though only one of them is shown; without a product it is left
  // blank.
  NitrousButtonText->Text = RaceCrewButtonText->Text = products.empty() ? "" : products[0].Listing.Price;
  if (Mode() != ShopItemType::RaceCrew) return;
  const IAPConfiguration& team = IAPDatabase::Instance().Configuration;
  RaceCrewDescription->Text = LocalisationManager::Translate(
      IsRenewal() ? team.WholeTeamRenewalDescription : team.WholeTeamConsumableDescription);
  RaceCrewButtonTitle->Text =
      GetLocalisedTime(IsRenewal() ? team.WholeTeamRenewalMinutes : team.WholeTeamConsumableMinutes);
}

void ShopScreen::SelectedItemChanged(ListItem*) {
  const int page = GetHorizontalList()->SelectedIndex();
  Pips->SetActivePip(page);
  // Leafing to another page drops the pack chosen by the keys, so Enter can't buy one that is out
  // of sight.
  if (mChosen && *mChosen / int{kOnPage} != page) Choose(std::nullopt);
}

// ---- Buying

// The arrows go from pack to pack, and the pages follow. Until he has chosen one, Enter buys nothing.
void ShopScreen::FollowKeys() {
  HorizontalList& pages = *GetHorizontalList();
  if (const int step = DeskKeys::TakeAcross()) {
    const int last = static_cast<int>(mPacks.size()) - 1;
    // The first press, in either direction, chooses the first pack of the page in view: pack 3 on
    // page 1. After that the steps stop at both ends. The choice is made before the page moves,
    // because SelectedItemChanged drops one that isn't on the new page.
    Choose(mChosen ? std::clamp(*mChosen + step, 0, last) : pages.SelectedIndex() * int{kOnPage});
    pages.SetSelectedIndex(*mChosen / int{kOnPage});
  }
  if (mChosen && DeskKeys::TakeEnter()) Buy(*mPacks[static_cast<size_t>(*mChosen)]->Product());
}

void ShopScreen::Choose(std::optional<int> pack) {
  mChosen = pack;
  // An empty choice equals no place, so it puts out every highlight.
  for (int place = 0; ShopListItem * tile : mPacks) tile->Highlight->SetShown(place++ == pack);
}

void ShopScreen::OnItemClick(ListItem* item) {
  if (const auto product = item->Get<ShopPageListItem>()->LastTappedProduct) Buy(*product);
}

void ShopScreen::OnBuyOnlyProduct() {
  const std::vector<ProductData> products = FilterProductList(Mode());
  products.empty() ? DisplayErrorPopup() : Buy(products[0]);
}

void ShopScreen::Buy(const ProductData& product) {
  // One purchase at a time: a second tap or Enter finds the state at Purchasing and does nothing.
  if (mState != State::ChooseAProduct) return;
  mActivePurchaseTitle = product.Listing.Title;
  // Set before the store is asked; if the purchase ended within that call, the other order would
  // leave the screen in Purchasing.
  SetState(State::Purchasing);
  // The end has two parts. This one has no owner and uses nothing of the screen, so a payment is
  // booked even if the shop has gone; what to book is settled now, while the handover still speaks
  // of this purchase. The second part is the screen's own.
  Callback<Store::Result> onEnd(nullptr, [book = WhatIsBooked()](Store::Result result) {
    if (result == Store::Result::Bought) book();
  });
  onEnd += {this, &ShopScreen::OnPurchaseEnded};
  ProductManager::Buy(product, onEnd);
}

void ShopScreen::OnPurchaseEnded(Store::Result result) {
  SetState(State::ChooseAProduct);
  if (result == Store::Result::Bought) {
    PopUp thanks = PopUp::Named("Shop/Bought");
    thanks.FillBody(mActivePurchaseTitle);
    return Say(thanks, WhatFollowsPurchase());
  }
  const Callback<> exit = Mode() == ShopItemType::DirectPurchase ? &OnPurchaseFinishedExit : Callback<>();
  // Only a failure gets a popup. Any other end without a payment is silent, and just a direct
  // purchase leaves the shop.
  result == Store::Result::Failed ? Say(PopUp::Named("Shop/Failed"), exit) : exit();
}

// Nothing can be bought here, so the shop closes after the popup in every mode.
void ShopScreen::DisplayErrorPopup() {
  Say(PopUp::Named("Shop/NotOnSale"),
      Mode() == ShopItemType::DirectPurchase ? &OnPurchaseFinishedExit : &PopShop);
}
