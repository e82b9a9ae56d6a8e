/*
 * Spreads the items evenly around x = 0, again whenever the list is fitted to the screen, and
 * keeps the index that the keys choose.
 */
#include "ui/lists/static_list.h"

#include "ui/lists/generic_list_item.h"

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
    // With a width of 2 and a MaxIndex of 2, items 0 to 2 stand at -2, 0 and 2.
    item->Owner()->SetLocalPosition(width * (static_cast<float>(i) - static_cast<float>(MaxIndex()) / 2), 0,
                                    0);
    if (auto* tile = dynamic_cast<GenericListItem*>(item)) tile->SetWidth(width);
  }
}

ListItem* StaticList::SelectedItem() const {
  return mSelectedIndex >= 0 && mSelectedIndex < NumItems() ? GetItem(mSelectedIndex) : nullptr;
}

// Past those that are greyed out.
void StaticList::ChooseNext(int direction) {
  // With nothing chosen, 1 starts at the first item and -1 at the last; if all ahead are greyed
  // out, the choice stays.
  int next = SelectedItem() ? mSelectedIndex + direction : direction > 0 ? 0 : MaxIndex();
  while (next >= 0 && next < NumItems() && GetItem(next)->IsThisGreyedOut()) next += direction;
  if (next >= 0 && next < NumItems()) mSelectedIndex = next;
}

void StaticList::OnClickItem(ListItem* item) {
  if (AcceptsInput()) OnItemPressedEvent(item);
}
