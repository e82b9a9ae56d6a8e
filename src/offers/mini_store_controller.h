// Helps out when the player can't pay for what he wants to buy.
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

// What the measurements of one showing say.
struct MiniStoreMetricData {
  std::string LayoutType, LayoutOption;  // the table, and its key
  std::string CurrencyType, ItemClass, ItemName;
};

class MiniStoreController {
 public:
  static MiniStoreController& Instance() {
    static MiniStoreController controller;
    return controller;
  }
  // Offers packs that cover what is missing. Without any, it says the body's text and shows the way to the shop;
  // where the shop has none either, how much he lacks and how to earn it.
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
