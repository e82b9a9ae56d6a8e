/*
 * Spreads its items evenly around the middle, anew when all are added or the screen's fit changes,
 * and passes clicks on unless disabled or hidden.
 */
#include "ui/static_list.h"

#include "ui/widgets/generic_list_item.h"

COMPONENT(StaticList)

void StaticList::MarkAllItemsAdded() {
  SetItemPositions();
  BaseList::MarkAllItemsAdded();
}

void StaticList::SetItemPositions() {
  mCachedWidth = -1;
  const float width = ItemWidth();
  for (int i = 0; i < NumItems(); ++i) {
    ListItem* item = GetItem(i);
    if (!item) continue;
    // With MaxIndex() at 3 and a width of 2, the items stand at -3, -1, 1 and 3.
    item->Owner()->SetLocalPosition(width * (static_cast<float>(i) - static_cast<float>(MaxIndex()) / 2), 0,
                                    0);
    if (auto* tile = dynamic_cast<GenericListItem*>(item)) tile->SetWidth(width);
  }
}

void StaticList::OnClickItem(ListItem* item) {
  if (CurrentState() != State::Disabled && CurrentState() != State::Hidden) OnItemPressedEvent(item);
}
