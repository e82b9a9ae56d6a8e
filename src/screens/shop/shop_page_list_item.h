// A page of the shop: up to three packs side by side.
#pragma once

#include <span>

#include "screens/shop/shop_list_item.h"
#include "ui/lists/list_item.h"

class ShopPageListItem : public ListItem {
 public:
  static constexpr size_t NUM_ITEMS_ON_PAGE = 3;

  void Create(std::span<const ProductData> products, ShopItemType productType, float pageWidth);
  void Show() override { _thisIsDisabled = false; }
  void Hide() override {}

  ShopListItem* GetShopItem(size_t place) const { return ShopItems.at(place); }

  // Only while the page tells of its tap: Enter, which presses the whole page, buys nothing.
  std::optional<ProductData> LastTappedProduct;

 private:
  void OnChildTap(ShopListItem* tile);

  std::vector<Ref<ShopListItem>> ShopItems;

  FIELDS(ListItem, ShopItems)
};
