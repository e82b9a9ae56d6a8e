// Fills a vertical list with one block of text, for screens that have more to say than room.
// Would be used by a screen with a long text.
#pragma once

#include "ui/lists/list_item.h"
#include "widgets/spare/simple_text_list_item.h"

class VerticalList;

class ScrollingTextPopulator : public Component {
 public:
  void SetupInfoList(VerticalList* list, Vector3 localPosition, float topY, float bottomY, float leftXLimit,
                     float rightXLimit);
  static Ref<SimpleTextListItem> AddSimpleTextListItem(VerticalList* list, int index,
                                                       const std::string& textID);

  TextId ScrollingText;

  FIELDS(Component, ScrollingText)
};
