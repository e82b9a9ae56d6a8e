// A row of a vertical list that is as high as its text.
// Would be used by ScrollingTextPopulator, from "ListItems/SimpleTextListItem".
#pragma once

#include "ui/lists/list_item.h"

class TextSprite;

class SimpleTextListItem : public ListItem {
 public:
  void Create(int index, const std::string& text);
  void UpdateSize();
  void ClipTo(float top, float bottom);  // heights in the world, between which it is seen
  int ItemIndex() const { return mItemIndex; }

  void Show() override {}
  void Hide() override {}

 private:
  Ref<TextSprite> SeasonInfoText;

  int mItemIndex = -1;

  FIELDS(ListItem, SeasonInfoText)
};
