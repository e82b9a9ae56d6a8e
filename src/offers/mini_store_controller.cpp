/*
 * Turns a shortage of gold or cash into one popup. The public methods pack their arguments into a
 * Shortage and choose a Table, PopUpFor builds the popup from both, and PopUpManager is asked to
 * show it. A table's key function names a pack on sale, and that code picks a layout from
 * MiniStoreDatabase. Where nothing of the currency is sold the popup tells how to earn it, and
 * where no layout can be shown it is a plain question that leads to the shop. Stock and purse are
 * read anew in the helpers, so nothing is kept between two calls.
 */
#include "offers/mini_store_controller.h"

#include "core/metrics_log.h"
#include "economy/currency_utils.h"
#include "net/polled_network_state.h"
#include "offers/mini_store_database.h"
#include "offers/pop_up_database.h"
#include "offers/product_manager.h"
#include "profile/player_profile.h"
#include "social/social_game_platform_selector.h"
#include "ui/popups/pop_up_manager.h"

namespace {

// ---- Packs that cover what is missing. A code is empty where there is none.

std::string CoveringPack(const char* currency, int (VexaProduct::*amount)() const, int missing,
                         int skipped = 0) {
  // ProductsOnSale orders the packs by identifier and not by amount, and the first in that order
  // that covers the lack is taken. The amount is tested before `skipped` is counted down, so packs
  // that are too small don't count as skipped. With packs of 100, 500 and 1200 in that order and
  // 300 missing, 0 skipped gives the 500 and 1 skipped the 1200.
  for (const ProductData& pack : ProductManager::ProductsOnSale(currency))
    if ((pack.Product.*amount)() >= missing && skipped-- == 0) return pack.Product.Code;
  return "";
}
std::string NearestGold(const ItemCost& cost) {
  // The lack may be below zero: with 120 gold against a price of 100 it is -20, and the first gold
  // pack covers it. The tables for a player who has enough gold get their key that way.
  return CoveringPack("gold", &VexaProduct::TotalGold, cost.GoldCost - Player().GetCurrentGold());
}
std::string NextNearestGold(const ItemCost& cost) {
  return CoveringPack("gold", &VexaProduct::TotalGold, cost.GoldCost - Player().GetCurrentGold(), 1);
}
std::string NearestCash(const ItemCost& cost) {
  return CoveringPack("cash", &VexaProduct::TotalCash, cost.CashCost - Player().GetCurrentCash());
}

// The largest amount of cash in one pack, whatever the pack costs. Where no pack holds cash the
// answer is a million, so that a lack up to that counts as covered.
int GetMostExpensiveCashProductValue() {
  constexpr int kWithoutPacks = 1'000'000;
  int most = 0;
  for (const ProductData& pack : ProductManager::ProductsOnSale("cash"))
    most = std::max(most, pack.Product.TotalCash());
  return most > 0 ? most : kWithoutPacks;
}

// ---- Layouts

struct Table {
  const char* Name;
  // A pointer to the member, not to a map: the tables can be constants, and GetLayout still reads
  // the configuration as it is at that moment.
  MiniStoreConfiguration::Table MiniStoreConfiguration::* Layouts;
  std::string (*Key)(const ItemCost&);
};
using Tables = MiniStoreConfiguration;
constexpr Table kGoldOnly{"CheapestGoldWithGoldOnly", &Tables::CheapestGoldWithGoldOnly, NearestGold},
    kCashOnly{"CheapestCashWithCashOnly", &Tables::CheapestCashWithCashOnly, NearestCash},
    kCashOrGold{"CheapestCashWithNearestGold", &Tables::CheapestCashWithNearestGold, NearestCash},
    kOwnGold{"AffordableGoldWithNearestGold", &Tables::AffordableGoldWithNearestGold, NearestGold},
    kOwnGoldOrCash{"AffordableGoldWithNearestCashAndGold", &Tables::AffordableGoldWithNearestCashAndGold,
                   NearestGold};

// Null when only racing can help.
const Table* ChooseTableForCash(const ItemCost& cost) {
  // One single pack must make up the lack. For a price of 50,000 cash or 100 gold, a player with
  // 20,000 cash lacks 30,000. If the largest pack holds 25,000, he gets kGoldOnly with 40 gold in
  // his purse, and kOwnGold with 120.
  const bool packsCover = GetMostExpensiveCashProductValue() >= cost.CashCost - Player().GetCurrentCash();
  if (cost.GoldCost < 1) return packsCover ? &kCashOnly : nullptr;
  if (Player().GetCurrentGold() < cost.GoldCost) return packsCover ? &kCashOrGold : &kGoldOnly;
  return packsCover ? &kOwnGoldOrCash : &kOwnGold;
}

MiniStoreLayout GetLayout(const Table& table, const ItemCost& cost, MiniStoreMetricData& metrics) {
  metrics.LayoutType = table.Name;
  const auto& layouts = MiniStoreDatabase::Instance().Configuration.*table.Layouts;
  const auto found = layouts.find(table.Key(cost));
  // An empty layout has no product on sale, so CanDisplayMiniStore refuses it and PopUpFor falls
  // back to the plain popup.
  if (found == layouts.end()) return {};
  metrics.LayoutOption = found->first;
  // A copy, because the words in it are replaced for this player, and the configuration must keep
  // them for the next showing.
  MiniStoreLayout layout = found->second;
  std::ranges::replace(layout.products, "nearest_gold", NearestGold(cost));
  std::ranges::replace(layout.products, "next_nearest_gold", NextNearestGold(cost));
  std::ranges::replace(layout.products, "nearest_cash", NearestCash(cost));
  return layout;
}

bool CanDisplayMiniStore(const MiniStoreLayout& layout) {
  const auto isOnSale = [](const std::string& code) {
    return ProductManager::ProductOnSale(code).has_value();
  };
  // One tile on sale is enough. GetLayout leaves "affordable_gold" as it is, so that tile doesn't
  // count unless a product has this code.
  return std::ranges::any_of(layout.products, isOnSale) && PolledNetworkState::IsNetworkConnected() &&
         SocialGamePlatformSelector::Instance().IsPlayerLoggedIn();
}

// ---- Popups

struct Shortage {
  // Both public methods fill this by position: a new field has to go into both lists at the same
  // place.
  bool IsOfGold;
  ItemTypeId Item;
  ItemCost Cost;
  TextId BodyText;
  PopUpButtonAction UseGold, Close, Buy, Shop;
};

PopUp PlainPopUp(const Shortage& shortage) {
  PopUp popUp = PopUp::Named(shortage.IsOfGold ? "Shop/NotEnoughGold" : "Shop/NotEnoughCash");
  popUp.BodyText = "TEXT_SHOP_ASK_TO_LOOK";
  popUp.FillBody(LocalisationManager::Translate(shortage.BodyText));
  popUp.CancelAction = shortage.Close;
  popUp.ConfirmAction = shortage.IsOfGold ? &PopUpDatabaseCommon::Callback_OnGetMoreGold
                                          : &PopUpDatabaseCommon::Callback_OnGetMoreCash;
  // Added to the action that opens the shop, so that the caller's own doesn't take its place.
  popUp.ConfirmAction += shortage.Shop;
  return popUp;
}

PopUp HowToEarnIt(const Shortage& shortage) {
  const ItemCost& cost = shortage.Cost;
  PopUp popUp = PopUp::Named(shortage.IsOfGold ? "Shop/EarnGold" : "Shop/EarnCash");
  if (!Player().HasBoughtFirstCar) popUp.BodyText = "TEXT_SHOP_CHOOSE_CHEAPER";  // he can't earn anything yet
  popUp.FillBody(LocalisationManager::Translate(shortage.BodyText),
                 shortage.IsOfGold
                     ? CurrencyUtils::GetColouredGoldString(cost.GoldCost - Player().GetCurrentGold())
                     : CurrencyUtils::GetColouredCashString(cost.CashCost - Player().GetCurrentCash()));
  // There is nothing to buy here, so confirming does what closing does in the other popups.
  popUp.ConfirmAction = shortage.Close;
  return popUp;
}

PopUp PopUpFor(const Shortage& shortage, const Table& table) {
  // This has to come before the table is used: without cash on sale, the table handed in is only a
  // filler.
  if (!(shortage.IsOfGold ? ProductManager::SellsGold() : ProductManager::SellsCash()))
    return HowToEarnIt(shortage);
  MiniStoreMetricData metrics{.CurrencyType = shortage.IsOfGold ? "GOLD" : "CASH",
                              .ItemClass = shortage.Item.Clss,
                              .ItemName = shortage.Item.Itm};
  const MiniStoreLayout layout = GetLayout(table, shortage.Cost, metrics);
  if (!CanDisplayMiniStore(layout)) return PlainPopUp(shortage);
  PopUp popUp = PopUp::Named("Shop/MiniStore");
  popUp.MiniStoreLayoutToShow = std::make_shared<MiniStoreLayout>(layout);
  popUp.MiniStoreAffordableGold = shortage.Cost.GoldCost;
  // Copied after GetLayout, which has written the table's name and key into it.
  popUp.MiniStoreMetricData = std::make_shared<MiniStoreMetricData>(metrics);
  popUp.MiniStoreUseGoldAction = shortage.UseGold;
  popUp.MiniStoreBuyButtonAction = shortage.Buy;
  popUp.MiniStoreShopButtonAction = shortage.Shop;
  popUp.MiniStoreCloseButtonAction = shortage.Close;
  return popUp;
}

void ShowEarnedNotBought(const ItemTypeId& item, const PopUpButtonAction& onClose) {
  PopUp popUp = PopUp::Named("Shop/EarnedNotBought");
  popUp.ConfirmAction = onClose;
  PopUpManager::Instance()->TryShowPopUp(popUp);
  // This popup carries no MiniStoreMetricData, so its event is logged here.
  Log::AnEvent(Events::NotEnough, {{Parameters::Currency, "CASH"},
                                   {Parameters::ItmClss, item.Clss},
                                   {Parameters::Itm, item.Itm},
                                   {Parameters::IAPBought, "None"},
                                   {Parameters::StoreType, "EarnedNotBought"}});
}

}  // namespace

void MiniStoreController::ShowMiniStoreNotEnoughGold(const ItemTypeId& item, const ItemCost& cost,
                                                     const TextId& bodyText,
                                                     const PopUpButtonAction& closeButtonAction,
                                                     const PopUpButtonAction& buyButtonAction,
                                                     const PopUpButtonAction& shopButtonAction) {
  const Shortage shortage{
      true, item, cost, bodyText, {}, closeButtonAction, buyButtonAction, shopButtonAction};
  PopUpManager::Instance()->TryShowPopUp(PopUpFor(shortage, kGoldOnly));
}

void MiniStoreController::ShowMiniStoreNotEnoughCash(const ItemTypeId& item, const ItemCost& cost,
                                                     const TextId& bodyText,
                                                     const PopUpButtonAction& useGoldAction,
                                                     const PopUpButtonAction& closeButtonAction,
                                                     const PopUpButtonAction& buyButtonAction,
                                                     const PopUpButtonAction& shopButtonAction) {
  const Table* table = ProductManager::SellsCash() ? ChooseTableForCash(cost) : &kCashOnly;
  if (!table) return ShowEarnedNotBought(item, closeButtonAction);
  const Shortage shortage{
      false, item, cost, bodyText, useGoldAction, closeButtonAction, buyButtonAction, shopButtonAction};
  PopUpManager::Instance()->TryShowPopUp(PopUpFor(shortage, *table));
}
