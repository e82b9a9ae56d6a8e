// A page of the player's cars: two rows of four.
#pragma once

#include <span>

#include "ui/lists/list_item.h"

class CarInfo;
class OnScreenItemPool;
class SingleCarSelectItem;

class CarPageListItem : public ListItem {
 public:
  static constexpr size_t NUM_CARS_ON_PAGE = 8, NUM_COLUMNS = 4;

  void Create(std::span<const CarInfo* const> cars, Vector2 pageSize, OnScreenItemPool& pool);
  const std::vector<Ref<SingleCarSelectItem>>& CarItems() const { return mCars; }  // one for each car
  // The one that a press of the page means: that which was tapped, or for Enter the chosen one. Null without.
  Ref<SingleCarSelectItem> PressedCar() const;

  void Hide() override {}

 private:
  void OnChildTap(SingleCarSelectItem* car);

  std::vector<Ref<SingleCarSelectItem>> mCars;
  Ref<SingleCarSelectItem> mTapped;
};
