/*
 * Fills each slot with a tile chosen by a product code, and turns the player's choice into a
 * metric and an action carried by the popup. Taps and keys both arrive through a tile's Tap event,
 * which FillSlot connects to a handler here. Buying, using gold and closing all end in
 * CloseAndRun, while the cart runs its own action. A purchase is logged later, by callbacks handed
 * to the shop.
 */
#include "screens/shop/mini_store_popup.h"

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "core/metrics_log.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "offers/mini_store_controller.h"
#include "offers/mini_store_database.h"
#include "profile/player_profile.h"
#include "screens/shop/mini_store_items.h"
#include "ui/popups/bubble_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"

COMPONENT(MiniStorePopup)

namespace {

using Values = std::map<Parameters, std::string>;

void LogChoice(const std::shared_ptr<MiniStoreMetricData>& showing, const std::string& bought,
               Values values) {
  // A popup opened without metric data logs nothing.
  if (!showing) return;
  // insert leaves existing keys alone, so values that the caller has set win over these.
  values.insert({{Parameters::Currency, showing->CurrencyType},
                 {Parameters::ItmClss, showing->ItemClass},
                 {Parameters::Itm, showing->ItemName},
                 {Parameters::IAPBought, bought},
                 {Parameters::StoreType, showing->LayoutType},
                 {Parameters::StoreOption, showing->LayoutOption}});
  Log::AnEvent(Events::NotEnough, values);
}

// With its picture among those of its currency.
std::optional<ProductData> FindPack(const std::string& code, const char* currency) {
  // Searches one currency only, which is how FillSlot tells a gold pack from a cash pack.
  for (const ProductData& pack : ProductManager::ProductsOnSale(currency))
    if (pack.Product.Code == code) return pack;
  return std::nullopt;
}

// The layout names stickers as text, so each enum name is compared with it. A slot past the end of
// the list, or an unknown name, gets None.
VexaProduct::StickerType StickerOf(const MiniStoreLayout& layout, size_t slot) {
  using Sticker = VexaProduct::StickerType;
  for (const Sticker each : {Sticker::BestValue, Sticker::MostPopular, Sticker::Recommended,
                             Sticker::GoodValue, Sticker::GreatDeal})
    if (slot < layout.stickers.size() && layout.stickers[slot] == EnumName(each)) return each;
  return Sticker::None;
}

}  // namespace

void MiniStorePopup::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  // The bars may be absent. When they are there, the cart takes its depth from the object that
  // stops outside clicks, and OnDestroy puts it back.
  if (const Ref bars = CommonUI::Instance())
    bars->NavBar()->ForceEnableShopButtonForPopup(StopOutsideClicksObject->Owner()->Position().z,
                                                  {this, &MiniStorePopup::OnShopButtonTapped});
  StartRoutine(ShowShopButtonMessage(7.5f));
  for (size_t slot = 0; slot < Slots.size(); ++slot) FillSlot(slot);
}

void MiniStorePopup::OnDestroy() {
  if (const Ref bars = CommonUI::Instance()) bars->NavBar()->ResetShopButtonPosition();
  DismissHint(mShopButtonMessage);
}

void MiniStorePopup::OnFrame() {
  mKeys.Follow();
  PopUpDialogue::OnFrame();
}

void MiniStorePopup::FillSlot(size_t slot) {
  // Without a layout an empty one stands in, and the size checks below keep its lists from being
  // read out of range.
  const MiniStoreLayout layout =
      popup->MiniStoreLayoutToShow ? *popup->MiniStoreLayoutToShow : MiniStoreLayout();
  const std::string code = slot < layout.products.size() ? layout.products[slot] : "";
  if (code == "affordable_gold") {
    const Ref tile = UseGoldTile->Build(Slots[slot])->Get<MiniStoreUseGoldItem>();
    tile->Create(popup->MiniStoreAffordableGold);
    tile->Tap.Add(this, &MiniStorePopup::OnUseGoldItemTapped);
    // Leaves early because this tile sells no product: the search for a pack, the sticker and the
    // glow don't concern it.
    return mKeys.Add(tile->Highlight, {tile, &ShopListItem::OnClick});
  }
  const std::optional<ProductData> gold = FindPack(code, "gold");
  // Gold is tried first. A code that isn't gold gets the cash tile, even when no pack is found for
  // it.
  std::optional<ProductData> pack = gold ? gold : FindPack(code, "cash");
  const Ref tile = (gold ? GoldTile : CashTile)->Build(Slots[slot])->Get<ShopListItem>();
  // A dummy gets no Tap handler and no key, so it can't be chosen.
  if (!pack) return tile->CreateDummy();
  // Has to come before Create, which reads the sticker from the product. The pack is a copy, so
  // the list of products on sale stays as it was.
  pack->Product.StickerIndex = StickerOf(layout, slot);
  tile->Create(*pack, gold ? ShopItemType::Gold : ShopItemType::Cash);
  tile->Tap.Add(this, &MiniStorePopup::OnStoreItemTapped);
  mKeys.Add(tile->Highlight, {tile, &ShopListItem::OnClick});
  if (slot < layout.glowing.size() && layout.glowing[slot])
    Slots[slot]->Get<MiniStoreItemGlow>()->StartGlow();
}

Routine MiniStorePopup::ShowShopButtonMessage(float delay) {
  co_await Seconds(delay);
  // Another popup may have come up during the delay, and the hint would then point past it.
  if (PopUpManager::Instance()->GetCurrentPopUp() != popup.get()) co_return;
  const BubblePlace cart(CommonUI::Instance()->NavBar()->ShopButton->Owner(), {-0.16f, -0.24f, 0});
  mShopButtonMessage =
      BubbleManager::Instance()->ShowMessage("TEXT_MINI_STORE_MORE_OPTIONS", false, cart, false, 1.03f);
  SceneObject* bubble = mShopButtonMessage->GetParentTransform();
  // Keeps the bubble's x and y and ties only its depth to the popup: at z -5 the bubble goes to
  // -5.3.
  bubble->SetPosition({Vector2(bubble->Position()), Owner()->Position().z - 0.3f});
}

// ---- What the player chooses

void MiniStorePopup::OnStoreItemTapped(ShopListItem* tile) {
  const std::string code = tile->Product()->Product.Code;
  // Read before the purchase can change them.
  const Values before{{Parameters::BGld, std::to_string(Player().GetCurrentGold())},
                      {Parameters::BCsh, std::to_string(Player().GetCurrentCash())}};
  const auto logAs = [&](const std::string& bought) {
    // May run after this popup is gone, so it captures copies and not the popup itself.
    return Callback<>(nullptr, [showing = popup->MiniStoreMetricData, bought, before] {
      LogChoice(showing, bought, before);
    });
  };
  // Filled before the screen is pushed, so that the shop finds the purchase waiting whenever it
  // starts to read it.
  Handover::Shop.InitialiseForDirectPurchase(code, {}, logAs("Failure"), logAs(code));
  VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
  CloseAndRun(popup->MiniStoreBuyButtonAction);
}

void MiniStorePopup::OnUseGoldItemTapped(ShopListItem*) {
  // Without an action the tap neither logs nor closes the popup.
  if (!popup->MiniStoreUseGoldAction) return;
  LogMetric("UseGold", popup->MiniStoreAffordableGold);
  CloseAndRun(popup->MiniStoreUseGoldAction);
}

// The cart itself opens the shop, and removes the popup.
void MiniStorePopup::OnShopButtonTapped() {
  LogMetric("Store", 0);
  popup->MiniStoreShopButtonAction();
}

void MiniStorePopup::OnCloseButton() {
  PopUpDialogue::OnCloseButton();
  LogMetric("None", 0);
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  CloseAndRun(popup->MiniStoreCloseButtonAction);
}

// The action is taken by value because callers pass a member of the popup, which may not outlive
// the kill. Killing comes first, so a popup that the action opens isn't the one removed.
void MiniStorePopup::CloseAndRun(PopUpButtonAction action) {
  PopUpManager::Instance()->KillPopUp();
  action();
}

void MiniStorePopup::LogMetric(const std::string& bought, int goldSpent) const {
  LogChoice(popup->MiniStoreMetricData, bought, {{Parameters::DGld, std::to_string(goldSpent)}});
}
