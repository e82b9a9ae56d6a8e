/*
 * Takes tile objects from the UI cache, fills them and adds them to a list. Both public methods
 * end in AddTile and differ only in where the picture comes from: a texture or a provider.
 */
#include "ui/vexa_carousel_item_builder.h"

#include "ui/base_list.h"
#include "ui/widgets/i_texture_provider.h"
#include "ui/widgets/ui_cache_manager.h"

namespace {

// A template, so that a texture is passed on by reference while a provider, being a unique_ptr, is
// moved through to Create.
template <class Picture>
BasicMenuListItem* AddTile(BaseList* list, int index, const std::string& text, Picture&& picture,
                           GenericListItem::Options options) {
  SceneObject* object = UICacheManager::Instance()->GetItem("ListItems/BasicMenuListItem", false);
  if (!object) return nullptr;
  object->SetParent(list->Owner(), false);
  object->SetLayerOfAll(list->Owner()->Layer());
  auto* tile = object->Get<BasicMenuListItem>();
  if (!tile) return nullptr;
  tile->Create(index, text, std::forward<Picture>(picture), list->ItemWidth(), options);
  // The tile is complete before the list gets it. Where null is returned above, AddItem hasn't
  // been called.
  list->AddItem(tile);
  return tile;
}

}  // namespace

BasicMenuListItem* VexaCarouselItemBuilder::AddBasicMenuItemToList(BaseList* list, int index,
                                                                   const std::string& text,
                                                                   const Asset<Texture>& icon,
                                                                   GenericListItem::Options options) {
  return AddTile(list, index, text, icon, options);
}

BasicMenuListItem* VexaCarouselItemBuilder::AddBasicMenuItemToList(BaseList* list, int index,
                                                                   const std::string& text,
                                                                   std::unique_ptr<ITextureProvider> provider,
                                                                   GenericListItem::Options options) {
  // The caller gives up the provider in any case; when no tile can be made, it is destroyed on
  // return.
  return AddTile(list, index, text, std::move(provider), options);
}
