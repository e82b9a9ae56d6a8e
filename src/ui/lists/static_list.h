// A fixed row of items around the middle.
#pragma once

#include "ui/lists/base_list.h"

class StaticList final : public BaseList {
 public:
  void MarkAllItemsAdded() override;

  // The one that Enter presses: none until the screen or an arrow has chosen it.
  ListItem* SelectedItem() const override;
  void SetSelectedIndex(int index) { mSelectedIndex = index; }

 private:
  void ChooseNext(int direction) override;
  void OnClickItem(ListItem* item) override;
  void FitToScreen() override { SetItemPositions(); }
  void SetItemPositions();

  int mSelectedIndex = -1;
};
