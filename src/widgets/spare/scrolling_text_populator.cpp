/*
 * Places and limits a vertical list, then puts one translated text into it as its single row.
 */
#include "widgets/spare/scrolling_text_populator.h"

#include "texts/localisation_manager.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/lists/vertical_list.h"

COMPONENT(ScrollingTextPopulator)

void ScrollingTextPopulator::SetupInfoList(VerticalList* list, Vector3 localPosition, float topY,
                                           float bottomY, float leftXLimit, float rightXLimit) {
  list->TopY = topY;
  list->BottomY = bottomY;
  list->Owner()->SetLocalPosition(localPosition);
  list->SetXLimits(leftXLimit, rightXLimit);
  // Comes after the limits are set, because the row takes its clip edges from the list's centre
  // and size.
  AddSimpleTextListItem(list, 0, ScrollingText);
  list->MarkAllItemsAdded();
}

Ref<SimpleTextListItem> ScrollingTextPopulator::AddSimpleTextListItem(VerticalList* list, int index,
                                                                      const std::string& textID) {
  const Ref object = UICacheManager::Instance()->GetItem("ListItems/SimpleTextListItem", false);
  object->SetParent(list->Owner(), false);
  object->SetLayerOfAll(list->Owner()->Layer());
  const Ref item = object->Get<SimpleTextListItem>();
  item->Create(index, LocalisationManager::Translate(textID));
  // The edges lie half the list's height above and below its centre: a centre of 1 and a height of
  // 4 give 3 and -1.
  item->ClipTo(list->Center().y + list->Size().y / 2, list->Center().y - list->Size().y / 2);
  list->AddItem(item);
  return item;
}
