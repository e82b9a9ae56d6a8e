/*
 * Takes items from the UI cache, fills them and adds them to a list. Each builder ends in AddItem,
 * which hangs the object under the list's owner, puts it on the same layer and lets the builder
 * fill it before the list gets it. The result is the new item, or null if none was added, so
 * callers have to check it before use.
 */
#include "widgets/tiles/vexa_carousel_item_builder.h"

#include "ui/controls/ui_cache_manager.h"
#include "ui/lists/base_list.h"
#include "ui/lists/i_texture_provider.h"
#include "widgets/pictures/asset_texture_provider.h"
#include "widgets/tiles/colour_swatch_list_item.h"

namespace {

// `create` fills the item before the list takes it.
template <class Item, class Create>
Item* AddItem(BaseList* list, const char* path, const Create& create) {
  SceneObject* object = UICacheManager::Instance()->GetItem(path, false);
  // Without an object `create` doesn't run and the list stays as it was.
  if (!object) return nullptr;
  object->SetParent(list->Owner(), false);
  object->SetLayerOfAll(list->Owner()->Layer());
  const Ref<Item> item = object->Get<Item>();
  if (!item) return nullptr;
  // Runs at most once and before AddItem returns. The builders' lambdas rely on both: they hold
  // references to their caller's arguments, and one of them moves an argument away.
  create(*item);
  list->AddItem(item);
  return item;
}

constexpr const char* kTile = "ListItems/BasicMenuListItem";

}  // namespace

BasicMenuListItem* VexaCarouselItemBuilder::AddBasicMenuItemToList(BaseList* list, int index,
                                                                   const std::string& text,
                                                                   const Asset<Texture>& icon,
                                                                   GenericListItem::Options options) {
  return AddItem<BasicMenuListItem>(list, kTile, [&](BasicMenuListItem& tile) {
    // The tile gets the list's width for items as it is now; a later change of that width is not
    // passed on from here.
    tile.Create(index, text, icon, list->ItemWidth(), options);
  });
}

BasicMenuListItem* VexaCarouselItemBuilder::AddBasicMenuItemToList(BaseList* list, int index,
                                                                   const std::string& text,
                                                                   std::unique_ptr<ITextureProvider> provider,
                                                                   GenericListItem::Options options) {
  return AddItem<BasicMenuListItem>(list, kTile, [&](BasicMenuListItem& tile) {
    // The provider goes over to the tile and is empty here afterwards. If no item could be had,
    // this line isn't reached, and the provider is destroyed with the parameter that holds it.
    tile.Create(index, text, std::move(provider), list->ItemWidth(), options);
  });
}

BasicMenuListItem* VexaCarouselItemBuilder::AddBasicMenuItemToList(BaseList* list, int index,
                                                                   const std::string& text,
                                                                   const std::string& iconAsset,
                                                                   GenericListItem::Options options) {
  // Wraps the name in a provider, whose type picks the overload above.
  return AddBasicMenuItemToList(list, index, text, std::make_unique<AssetTextureProvider>(iconAsset),
                                options);
}

ColourSwatchListItem* VexaCarouselItemBuilder::AddColourSwatchItemToList(BaseList* list, Colour colour1,
                                                                         Colour colour2, int colourIndex) {
  return AddItem<ColourSwatchListItem>(
      list, "ListItems/ColorSwatchListItem",
      [&](ColourSwatchListItem& swatch) { swatch.Create(colour1, colour2, colourIndex); });
}
