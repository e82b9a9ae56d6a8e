/*
 * Holds the catalogue of products, joins it with what the store lists and books what was bought.
 * Init asks for the catalogue, and until its text has been read Consumables is empty, so nothing
 * is on sale. The queries build their answers anew from Consumables and the active store. Buy
 * hands the identifier to the store, and a successful answer credits the account, applies the
 * extras and then tells the caller.
 */
#include "offers/product_manager.h"

#include "assets/asset_texts.h"
#include "economy/consumables_manager.h"
#include "economy/iap_database.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "net/user_manager.h"
#include "platform/base_platform.h"

COMPONENT(ProductManager)

std::string VexaProduct::CodeWithIdentifier() const {
  return BasePlatform::ActivePlatform().GetBundleIdentifier() + "." + Code;
}

void ProductManager::Init() {
  AssetTexts::Request(VexaAssetTypes::products, "inapppurchases", [](const std::optional<std::string>& text) {
    if (!text || !IfThere()) return;
    try {
      std::vector<VexaProduct> products;
      ReadAs(ReadJson(*text), products);
      // Filled only after the whole text could be read: a broken one throws before this, and the
      // catalogue stays as it was.
      Instance().Consumables = std::move(products);
    } catch (const JsonError& error) {
      LogError("The catalogue of products can't be read: {0}", error.what());
    }
  });
}

// One code may be the beginning of another: a whole one counts first.
const VexaProduct* ProductManager::GetProductWithID(const std::string& id) const {
  const VexaProduct* part = nullptr;
  for (const VexaProduct& product : Consumables) {
    if (product.Code == GetShortIAPCode(id)) return &product;
    // The first partial match is kept, but the search goes on. With the codes gold1 and gold10, an
    // identifier ending in ".gold10" meets gold1 first and still gets gold10. The pointer leads
    // into Consumables and doesn't outlast a new catalogue.
    if (!part && id.find(product.Code) != std::string::npos) part = &product;
  }
  return part;
}

std::string ProductManager::GetShortIAPCode(const std::string& identifier) {
  // "a.b.gold1" gives "gold1". Without a full stop, or with one at the very end, the whole
  // identifier comes back.
  const size_t stop = identifier.rfind('.');
  return stop == std::string::npos || stop + 1 == identifier.size() ? identifier
                                                                    : identifier.substr(stop + 1);
}

// ---- On sale

std::vector<ProductData> ProductManager::ProductsOnSale(std::string_view word) {
  std::vector<ProductData> products;
  if (!Store::Active || !IfThere()) return products;
  for (const VexaProduct& product : Instance().Consumables) {
    if (product.Code.find(word) == std::string::npos) continue;
    const std::string identifier = product.CodeWithIdentifier();
    if (const auto listing = Store::Active->Find(identifier))
      products.push_back({identifier, *listing, product});
  }
  // Sorted as text, so gold10 stands before gold2. The numbering follows the sorting and counts
  // only what the word let through: one product can have different pictures in different queries.
  std::ranges::sort(products, {}, &ProductData::Identifier);
  for (int frame = 0; ProductData & product : products) product.AnimFrameIndex = frame++;
  return products;
}

std::optional<ProductData> ProductManager::ProductOnSale(std::string_view code) {
  for (const ProductData& product : ProductsOnSale())
    if (ToLower(GetShortIAPCode(product.Identifier)) == ToLower(code)) return product;
  return std::nullopt;
}

// ---- Buying

static void CreditAccount(const VexaProduct& product) {
  Account& account = *UserManager::CurrentAccount();
  account.Gold += product.TotalGold();
  account.Cash += product.TotalCash();
  account.SuperNitrous += product.SuperNitrous;
  account.RaceCrew += product.RaceCrew;
  UserManager::Instance().SaveCurrentAccount();
}

static void ApplyWhatBelongsTo(const std::string& code) {
  const IAPConfiguration& extras = IAPDatabase::Instance().Configuration;
  for (const PurchasableItem& item : extras.PurchasableItems)
    if (item.IAPCode == code) item.Apply();
  if (code == extras.UnlimitedFuelProductCode) UnlimitedFuelManager::Apply();
  // Should both codes be the same, the renewal wins. The type is set before the setup is called.
  if (const bool isRenewal = code == extras.WholeTeamRenewalProductCode;
      isRenewal || code == extras.WholeTeamConsumableProductCode) {
    ConsumablesManager::PurchaseTypeForShop = isRenewal ? ShopPurchaseType::Renew : ShopPurchaseType::Buy;
    ConsumablesManager::SetupWholeTeamConsumable();
  }
}

void ProductManager::Buy(const ProductData& product, const Callback<Store::Result>& onEnd) {
  if (!Store::Active || !UserManager::CurrentAccount()) return onEnd(Store::Result::Failed);
  // The product is copied, since the answer may come after the caller's own is gone. The flag is
  // shared, because each copy of the callback would otherwise have its own and could credit the
  // account again.
  const auto end = [bought = product.Product, onEnd,
                    isOver = std::make_shared<bool>(false)](Store::Result result) {
    // The first answer finds false and leaves true, so later ones stop here.
    if (std::exchange(*isOver, true)) return;
    if (result == Store::Result::Bought) {
      CreditAccount(bought);
      ApplyWhatBelongsTo(bought.Code);
    }
    onEnd(result);
  };
  Store::Active->Purchase(product.Identifier, {nullptr, end});
}
