// What the shop opens on. Whoever opens it says so first; it stays until the next one does.
#pragma once

#include "engine/base/reflect.h"
#include "engine/object/callback.h"

ENUM(ShopItemType, Cash, Gold, SuperNitro, RaceCrew, DirectPurchase)
ENUM(ShopPurchaseType, Buy, Renew)          // of the race team
ENUM(ShopSelectionType, Select, Automatic)  // the player chooses, or the shop buys one product at once

ENUM(FuelProduct, UpgradeTank, UnlimitedFuel)

struct ShopHandover {
  void InitialiseForSelectPurchase(ShopItemType itemType) {
    InitialiseForPurchase(itemType, PurchaseTypeToShow, ShopSelectionType::Select);
  }
  void InitialiseForPurchase(ShopItemType itemType, ShopPurchaseType purchaseType,
                             ShopSelectionType selection) {
    ItemTypeToShow = itemType;
    PurchaseTypeToShow = purchaseType;
    SelectionTypeToUse = selection;
  }
  void InitialiseForDirectPurchase(const std::string& productCode, const Callback<>& onBought,
                                   const Callback<>& onFailed, const Callback<>& onPaid = {}) {
    InitialiseForPurchase(ShopItemType::DirectPurchase, ShopPurchaseType::Buy, ShopSelectionType::Automatic);
    DirectPurchaseIdentifier = productCode;
    DirectPurchaseCallback = onBought;
    DirectPurchaseCallbackFailed = onFailed;
    DirectPurchasePaid = onPaid;
  }

  ShopItemType ItemTypeToShow = ShopItemType::Cash;
  ShopPurchaseType PurchaseTypeToShow = ShopPurchaseType::Buy;
  ShopSelectionType SelectionTypeToUse = ShopSelectionType::Select;
  FuelProduct FuelProductToShow = FuelProduct::UpgradeTank;  // for the screen FuelUpgradeShop
  std::string DirectPurchaseIdentifier;
  Callback<> DirectPurchaseCallback, DirectPurchaseCallbackFailed;  // as the shop lets him go
  Callback<> DirectPurchasePaid;  // at once, even if he has left the shop without waiting
};

namespace Handover {
inline ShopHandover Shop;
}
