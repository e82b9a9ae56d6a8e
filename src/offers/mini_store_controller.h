// Helps out when the player can't pay for what he wants to buy.
//
// STAND-IN: a plain popup that leads to the shop. It ignores the item, the cost, and the actions for buying
// and for using gold.
#pragma once

#include "ui/popups/pop_up.h"

// What he wanted, for measurements: "car" and its key.
struct ItemTypeId {
  explicit ItemTypeId(std::string clss, std::string itm = "") : Clss(std::move(clss)), Itm(std::move(itm)) {}
  std::string Clss, Itm;
};
struct ItemCost {
  int GoldCost = 0, CashCost = 0;
};

class MiniStoreController {
 public:
  static MiniStoreController& Instance() {
    static MiniStoreController controller;
    return controller;
  }
  // Says what is missing, and shows the way to the shop.
  void ShowMiniStoreNotEnoughGold(const ItemTypeId& item, const ItemCost& cost, const TextId& bodyText,
                                  const PopUpButtonAction& closeButtonAction = {},
                                  const PopUpButtonAction& buyButtonAction = {},
                                  const PopUpButtonAction& shopButtonAction = {});
  void ShowMiniStoreNotEnoughCash(const ItemTypeId& item, const ItemCost& cost, const TextId& bodyText,
                                  const PopUpButtonAction& useGoldAction = {},
                                  const PopUpButtonAction& closeButtonAction = {},
                                  const PopUpButtonAction& buyButtonAction = {},
                                  const PopUpButtonAction& shopButtonAction = {});
};
