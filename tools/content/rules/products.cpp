/*
 * Checks that the product codes named by offers, packs and store layouts are in the catalogue, and
 * that the cars, events and offers they point to exist. Each CheckRecord reads the catalogue
 * afresh into a Catalogue and then walks its own settings. Clashes between the catalogue's own
 * codes are looked for with IAPConfiguration alone, so the other two don't report them again.
 */
#include "content/rules/products.h"

#include <algorithm>
#include <set>

#include "economy/iap_configuration.h"
#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "offers/event_offers.h"
#include "offers/mini_store_database.h"
#include "offers/vexa_product.h"

namespace {

constexpr const char* kCatalogue = "settings/InAppPurchases.json";

class Catalogue {
 public:
  explicit Catalogue(Item& item) : mItem(item) { ReadAs(ReadJson(item.Read(kCatalogue)), mProducts); }

  // Products are also found by a part of their identifier.
  void CheckCodes() const {
    // Every pair is tried both ways. Products are told apart by address and not by code, so none
    // is held against itself, but two with the same code are reported, once each way. Of fuel_1
    // and fuel_10 the first is part of the second, which makes one mistake.
    for (const VexaProduct& part : mProducts)
      for (const VexaProduct& whole : mProducts)
        if (&part != &whole && whole.Code.find(part.Code) != std::string::npos)
          mItem.Mistake({kCatalogue, 1, Format("the code {0} is part of {1}", part.Code, whole.Code)});
  }
  // The whole code must match, and an empty one is looked up like any other, so callers skip
  // optional codes themselves.
  void Need(const std::string& code) const {
    if (std::ranges::count(mProducts, code, &VexaProduct::Code) == 0)
      mItem.Mistake(1, Format("there is no product {0}", code));
  }
  // With one of these words, it would stand on the shop's shelves, too.
  void NeedForOffer(const std::string& code) const {
    Need(code);
    for (const char* word : {"gold", "cash"})
      if (code.find(word) != std::string::npos)
        mItem.Mistake(1, Format("{0} is sold by an offer, and may not contain \"{1}\"", code, word));
  }

 private:
  Item& mItem;
  std::vector<VexaProduct> mProducts;
};

// The rule about words holds for the pack's own code only; the two items in it are just looked up
// and may contain gold or cash.
void CheckPack(const Catalogue& catalogue, const StarterPackOfferBase& pack) {
  catalogue.NeedForOffer(pack.IAPCode);
  catalogue.Need(pack.StarterPackItem1);
  catalogue.Need(pack.StarterPackItem2);
}

void CheckBundle(Item& item, const Catalogue& catalogue, const EventCompletedBundleOffer& bundle) {
  item.Need("car", bundle.OfferCarDBKey);
  // In both versions of the offer, NSIAPCode is the one code that may be left empty.
  for (const bool loved : {false, true}) {
    const BundleOfferItem side = bundle.Item(loved);
    catalogue.NeedForOffer(side.SIAPCode);
    if (!side.NSIAPCode.empty()) catalogue.NeedForOffer(side.NSIAPCode);
    catalogue.Need(side.GoldDiscountIAPCode);
    catalogue.Need(side.CashDiscountIAPCode);
  }
}

}  // namespace

void CheckRecord(Item& item, const IAPConfiguration& settings) {
  const Catalogue catalogue(item);
  catalogue.CheckCodes();
  for (const std::string& code : {settings.WholeTeamConsumableProductCode,
                                  settings.WholeTeamRenewalProductCode, settings.UnlimitedFuelProductCode})
    if (!code.empty()) catalogue.Need(code);
  for (const PurchasableItem& each : settings.PurchasableItems) {
    catalogue.Need(each.IAPCode);
    // The car's name ends at the first colon: MiniCooperS:2 gives MiniCooperS. Without a colon,
    // find returns npos and substr keeps the whole value.
    if (each.Type != ProductType::FuelTank) item.Need("car", each.Value.substr(0, each.Value.find(':')));
  }
}

void CheckRecord(Item& item, const BundleOfferConfiguration& settings) {
  const Catalogue catalogue(item);
  std::set<int> ids;
  // Ids must differ across all these lists, not just within one.
  for (const auto& list : settings.Lists())
    for (const EventOffer* offer : list)
      if (!ids.insert(offer->OfferID).second)
        item.Mistake(1, Format("two offers have the id {0}", offer->OfferID));
  for (const auto& pack : settings.EventCompletedStarterPacks) {
    CheckPack(catalogue, pack);
    item.Need("event", std::to_string(pack.UnlockEventID));
  }
  for (const auto& pack : settings.TimedRepeatStarterPacks) {
    CheckPack(catalogue, pack);
    // Needs the set complete, so this loop has to stay below the one that fills it.
    if (!ids.contains(pack.StarterPackOfferID))
      item.Mistake(1, Format("there is no offer {0} to follow", pack.StarterPackOfferID));
  }
  for (const auto& bundle : settings.EventCompletedBundleOffers) {
    CheckBundle(item, catalogue, bundle);
    item.Need("event", std::to_string(bundle.UnlockEventID));
  }
}

void CheckRecord(Item& item, const MiniStoreConfiguration& settings) {
  const std::set<std::string> chosenLater = {"nearest_gold", "next_nearest_gold", "nearest_cash",
                                             "affordable_gold"};
  const Catalogue catalogue(item);
  // Pointers spare the copies of the tables that a braced list of values would make.
  for (const auto* table : {&settings.CheapestGoldWithGoldOnly, &settings.CheapestCashWithCashOnly,
                            &settings.CheapestCashWithNearestGold, &settings.AffordableGoldWithNearestGold,
                            &settings.AffordableGoldWithNearestCashAndGold})
    for (const auto& [covering, layout] : *table) {
      // A key has to be a product of the catalogue: the words in chosenLater are let through only
      // inside the layouts.
      catalogue.Need(covering);
      for (const std::string& code : layout.products)
        if (!chosenLater.contains(code)) catalogue.Need(code);
    }
}
