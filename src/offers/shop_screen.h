// Where the player buys cash, gold and packs.
#pragma once

#include "engine/base/reflect.h"

class ShopScreen {
 public:
  CLASS_ENUM(ItemType, Cash, Gold, SuperNitro, RaceCrew, DirectPurchase)
  CLASS_ENUM(PurchaseType, Buy, Renew)  // of the race team

  // What it offers when it is opened next.
  static void InitialiseForSelectPurchase(ItemType itemType) { ItemTypeToShow = itemType; }
  static inline ItemType ItemTypeToShow = ItemType::Cash;
};
