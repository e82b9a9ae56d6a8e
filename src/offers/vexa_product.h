// One product that can be bought with real money, and what it gives.
#pragma once

#include <string>

#include "engine/base/reflect.h"

struct VexaProduct {
  CLASS_ENUM(StickerType, None, BestValue, MostPopular, Recommended, GoodValue, GreatDeal)  // on its tile

  std::string Code;  // the end of its identifier in the store
  int SortIndex = 0;
  int Gold = 0, GoldBonus = 0;  // the bonus comes on top
  int Cash = 0, CashBonus = 0;
  int SuperNitrous = 0, RaceCrew = 0;
  StickerType StickerIndex = StickerType::None;
  int Consumable = 0;  // 1: can be bought again and again

  RECORD(Code, SortIndex, Gold, GoldBonus, Cash, CashBonus, SuperNitrous, RaceCrew, StickerIndex, Consumable)

  int TotalGold() const { return Gold + GoldBonus; }
  int TotalCash() const { return Cash + CashBonus; }
  bool IsConsumable() const { return Consumable == 1; }
  std::string CodeWithIdentifier() const;  // as the store knows it
};
