/*
 * Lays out a card's rows. Rows of boxes share one queue of figures, each taking from its front;
 * the row of cars names the best ones and sums up the rest in a last line.
 */
#include "screens/profile/stat_list_item.h"

#include "cars/car_database.h"
#include "online/replays/player_info.h"
#include "screens/profile/stat_list.h"
#include "texts/localisation_manager.h"

COMPONENT(StatListItem)
COMPONENT(StatListCars)

void StatListItem::Create(std::deque<StatBox::StatType>& figures, const PlayerInfo& card,
                          const Colour& colour) {
  for (StatBox* box : StatBoxes) {
    // Once the queue has run dry a box is given Empty, which hides it, and then it is destroyed.
    box->SetStat(figures.empty() ? StatBox::StatType::Empty : figures.front(), card, colour);
    if (!figures.empty()) figures.pop_front();
    if (box->Stat == StatBox::StatType::Empty) Destroy(box);
  }
}

bool StatListCars::CanShow(const PlayerInfo& card) {
  const std::vector<std::string>& keys = card.Top10CarsDBKey;
  // Create reads both lists with the same index and subtracts the named cars from those owned, so
  // the sizes have to agree first.
  return !keys.empty() && keys.size() == card.Top10CarsPPIndex.size() && card.CarsOwned >= std::ssize(keys) &&
         std::ranges::all_of(keys,
                             [](const std::string& key) { return CarDatabase::Instance().PeekGetCar(key); });
}

// His best ones, and how many more there are.
void StatListCars::Create(const PlayerInfo& card, const Colour& colour) {
  constexpr int kMostNamed = 10;
  const int named = std::min(static_cast<int>(card.Top10CarsDBKey.size()), kMostNamed);
  // With 25 cars owned and 10 named, 15 are left: the list gets 11 rows, and row 10 tells of the
  // 15.
  const int more = card.CarsOwned - named;
  List->SetTitle(LocalisationManager::Translate("TEXT_MP_PROFILE_CARS_OWNED"), colour);
  List->SetEntryCount(named + (more > 0));
  for (int i = 0; i < named; ++i)
    List->SetEntryText(i, CarDatabase::Instance().GetCarNiceName(card.Top10CarsDBKey[static_cast<size_t>(i)]),
                       std::to_string(card.Top10CarsPPIndex[static_cast<size_t>(i)]));
  if (more > 0) List->SetEntryText(named, LocalisationManager::Format("TEXT_MP_PROFILE_X_MORE_CARS", more));
  ListItemHeight = List->CentreVertically();
}
