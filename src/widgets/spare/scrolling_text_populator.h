// More of what scrolling_text_populator.h has, for content to come: no template uses them yet.
#pragma once

#include "ui/lists/list_item.h"
#include "widgets/texts/simple_text_list_item.h"

class ScrollingTextPopulator : public Component {
 public:
  void SetupInfoList(VerticalList* list, Vector3 localPosition, float topY, float bottomY, float leftXLimit,
                     float rightXLimit);
  static Ref<SimpleTextListItem> AddSimpleTextListItem(VerticalList* list, int index,
                                                       const std::string& textID);

  TextId ScrollingText;

  FIELDS(Component, ScrollingText)
};
