// The rows of a player's profile: boxes with his figures, and the list of his cars.
#pragma once

#include <deque>

#include "screens/online/stat_box.h"
#include "ui/lists/list_item.h"

class StatListItem : public ListItem {
 public:
  // Takes as many of the screen's figures as it has boxes, so the next row goes on where this one ends.
  void Create(std::deque<StatBox::StatType>& figures);

 private:
  std::vector<Ref<StatBox>> StatBoxes;

  FIELDS(ListItem, StatBoxes)
};

class StatListCars : public StatListItem {
 public:
  void SetListTitle(const std::string& title) { list->SetTitle(title); }
  void SetListEntry(int index, const std::string& left, const std::string& right = "") {
    list->SetEntry(index, left, right);
  }
  void SetEntryCount(int entries);
  int GetEntryCount() const { return mEntries; }  // -1 until it was set

 private:
  Ref<StatList> list;

  int mEntries = -1;

  FIELDS(StatListItem, list)
};
