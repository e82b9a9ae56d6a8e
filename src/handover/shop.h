// What the shop opens on.
#pragma once

#include "engine/base/reflect.h"

ENUM(ShopItemType, Cash, Gold, SuperNitro, RaceCrew, DirectPurchase)
ENUM(ShopPurchaseType, Buy, Renew)  // of the race team

struct ShopHandover {
  ShopItemType ItemTypeToShow = ShopItemType::Cash;       // whoever opens the shop writes it
  ShopPurchaseType PurchaseType = ShopPurchaseType::Buy;  // and for the race team, this
};

namespace Handover {
inline ShopHandover Shop;
}
