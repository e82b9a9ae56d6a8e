// Puts standard tiles into the lists of carousel screens.
//
//   AddBasicMenuItemToList(CarouselList(), 0, "TEXT_MENU_ICON_NEXT", icon, GenericListItem::ShouldToUpper);
#pragma once

#include <memory>
#include <string>

#include "ui/lists/basic_menu_list_item.h"

class BaseList;
class ColourSwatchListItem;

constexpr auto kDividedTile =
    GenericListItem::ShouldToUpper | GenericListItem::ShowRightDivider;  // the usual one

namespace VexaCarouselItemBuilder {

// `text` is a text id. The icon is a picture, that of an asset bundle, or one from elsewhere that is still to
// come.
BasicMenuListItem* AddBasicMenuItemToList(BaseList* list, int index, const std::string& text,
                                          const Asset<Texture>& icon, GenericListItem::Options options);
BasicMenuListItem* AddBasicMenuItemToList(BaseList* list, int index, const std::string& text,
                                          const std::string& iconAsset, GenericListItem::Options options);
BasicMenuListItem* AddBasicMenuItemToList(BaseList* list, int index, const std::string& text,
                                          std::unique_ptr<ITextureProvider> provider,
                                          GenericListItem::Options options);
ColourSwatchListItem* AddColourSwatchItemToList(BaseList* list, Colour colour1, Colour colour2,
                                                int colourIndex);

}  // namespace VexaCarouselItemBuilder
