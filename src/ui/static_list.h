// A fixed row of items around the middle.
#pragma once

#include "ui/base_list.h"

class StaticList final : public BaseList {
 public:
  void MarkAllItemsAdded() override;

 private:
  void OnClickItem(ListItem* item) override;
  void FitToScreen() override { SetItemPositions(); }
  void SetItemPositions();
};
