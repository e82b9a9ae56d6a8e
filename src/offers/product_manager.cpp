#include "offers/product_manager.h"

#include "assets/asset_texts.h"
#include "engine/base/json_record.h"
#include "engine/base/log.h"
#include "platform/base_platform.h"

COMPONENT(ProductManager)

std::string VexaProduct::CodeWithIdentifier() const {
  return BasePlatform::ActivePlatform().GetBundleIdentifier() + "." + Code;
}

void ProductManager::Init() {
  AssetTexts::Request(VexaAssetTypes::products, "inapppurchases", [](const std::optional<std::string>& text) {
    if (!text || !Instantiated()) return;
    try {
      std::vector<VexaProduct> products;
      ReadAs(ReadJson(*text), products);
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
    if (product.CodeWithIdentifier() == id) return &product;
    if (!part && id.find(product.Code) != std::string::npos) part = &product;
  }
  return part;
}
