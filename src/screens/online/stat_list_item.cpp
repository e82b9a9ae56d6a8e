/*
 * Deals the queued figures out to a row's boxes and fits the height of the car list to its
 * entries.
 */
#include "screens/online/stat_list_item.h"

COMPONENT(StatListItem)
COMPONENT(StatListCars)

void StatListItem::Create(std::deque<StatBox::StatType>& figures) {
  for (StatBox* box : StatBoxes) {
    box->SetStat(figures.empty() ? StatBox::StatType::Empty : figures.front());
    if (!figures.empty()) figures.pop_front();
    // A box left over is removed, as is one whose figure was Empty.
    if (box->Type == StatBox::StatType::Empty) Destroy(box);
  }
}

void StatListCars::SetEntryCount(int entries) {
  constexpr float kMiddle = -0.3f;
  mEntries = entries;
  list->SetEntryCount(entries);
  ListItemHeight = list->CentreVertically(kMiddle);
}
