/*
 * Fills a vertical list with one translated text, which may be higher than the list. SetupInfoList
 * sets the list's place and limits, adds the row and then marks the list as filled. The row
 * measures itself in Create and passes its clip edges to its text's material.
 */
#include "widgets/texts/scrolling_text_populator.h"

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/cameras/gui_camera.h"
#include "ui/lists/vertical_list.h"
#include "ui/ui_cache_manager.h"

COMPONENT(SimpleTextListItem)
COMPONENT(ScrollingTextPopulator)

void SimpleTextListItem::Create(int index, const std::string& text) {
  mItemIndex = index;
  SeasonInfoText->Text = text;
  UpdateSize();
}

void SimpleTextListItem::UpdateSize() {
  // Has to follow each change of the text, or the row keeps the height of the old one. An empty
  // text counts as 0.
  ListItemHeight = SeasonInfoText->Text.empty() ? 0 : SeasonInfoText->Height();
}

void SimpleTextListItem::ClipTo(float top, float bottom) {
  const float half = GUICamera::ScreenWorldHeight() / 2;
  // Measured from the middle of the screen in halves of its height: with a height of 4, a top of 1
  // becomes 0.5 and a bottom of -1 becomes -0.5.
  SeasonInfoText->OwnMaterial()->SetFloat("_ClipPosAbove", top / half);
  SeasonInfoText->OwnMaterial()->SetFloat("_ClipPosBelow", bottom / half);
}

void ScrollingTextPopulator::SetupInfoList(VerticalList* list, Vector3 localPosition, float topY,
                                           float bottomY, float leftXLimit, float rightXLimit) {
  list->TopY = topY;
  list->BottomY = bottomY;
  list->Owner()->SetLocalPosition(localPosition);
  list->SetXLimits(leftXLimit, rightXLimit);
  AddSimpleTextListItem(list, 0, ScrollingText);
  list->MarkAllItemsAdded();
}

Ref<SimpleTextListItem> ScrollingTextPopulator::AddSimpleTextListItem(VerticalList* list, int index,
                                                                      const std::string& textID) {
  const Ref object = UICacheManager::Instance()->GetItem("ListItems/SimpleTextListItem", false);
  object->SetParent(list->Owner(), false);
  object->SetLayerOfAll(list->Owner()->Layer());
  const Ref item = object->Get<SimpleTextListItem>();
  // Create comes before AddItem, so the list gets a row whose height is known.
  item->Create(index, LocalisationManager::Translate(textID));
  item->ClipTo(list->Center().y + list->Size().y / 2, list->Center().y - list->Size().y / 2);
  list->AddItem(item);
  return item;
}
