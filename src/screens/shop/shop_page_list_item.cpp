/*
 * Fills the page's tiles from a span of products, and turns a tap on a tile into a tap of the page
 * that carries its product.
 */
#include "screens/shop/shop_page_list_item.h"

#include "core/scene/scene_object_helper.h"

COMPONENT(ShopPageListItem)

void ShopPageListItem::Create(std::span<const ProductData> products, ShopItemType productType,
                              float pageWidth) {
  _ignoreThePressLock = true;
  const float step = pageWidth / NUM_ITEMS_ON_PAGE;
  for (size_t i = 0; i < ShopItems.size(); ++i) {
    ShopListItem& tile = *ShopItems[i];
    tile.Owner()->SetActive(i < products.size());
    if (i >= products.size()) continue;
    // On a page 9 wide the tiles stand at -3, 0 and 3, so a lone pack is on the left.
    SceneObjectHelper::SetLocalX(tile.Owner(), SceneObjectHelper::To2DP(step * (static_cast<float>(i) - 1)));
    tile.Create(products[i], productType);
    tile.Tap.Add(this, &ShopPageListItem::OnChildTap);
  }
}

void ShopPageListItem::OnChildTap(ShopListItem* tile) {
  LastTappedProduct = tile->Product();
  InvokeTapEvent();
  LastTappedProduct.reset();
}
