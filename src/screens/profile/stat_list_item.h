// The rows of a racer's card: boxes with his figures, and the list of his cars.
#pragma once

#include <deque>

#include "screens/profile/stat_box.h"
#include "ui/lists/list_item.h"

class StatList;

class StatListItem : public ListItem {
 public:
  // Takes as many of the screen's figures as it has boxes, so the next row goes on where this one ends.
  void Create(std::deque<StatBox::StatType>& figures, const PlayerInfo& card, const Colour& colour);

 private:
  std::vector<Ref<StatBox>> StatBoxes;

  FIELDS(ListItem, StatBoxes)
};

class StatListCars : public StatListItem {
 public:
  static bool CanShow(const PlayerInfo& card);  // a stranger's card may contradict itself
  void Create(const PlayerInfo& card, const Colour& colour);

 private:
  Ref<StatList> List;

  FIELDS(StatListItem, List)
};
