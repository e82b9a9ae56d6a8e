/*
 * Lays out up to eight cars in a grid and passes a tap on one of them on as a tap on the page. The
 * cars are entered in the pool, which gives them graphics when they come into view. Whoever
 * handles the page's tap asks PressedCar which car was meant.
 */
#include "screens/garage/car_select/car_page_list_item.h"

#include "cars/car_info.h"
#include "core/scene/scene_object_helper.h"
#include "screens/garage/car_select/single_car_select_item.h"

COMPONENT(CarPageListItem)

void CarPageListItem::Create(std::span<const CarInfo* const> cars, Vector2 pageSize, OnScreenItemPool& pool) {
  constexpr float kWidest = 1.3f;  // times its height
  _ignoreThePressLock = true;
  const float height = pageSize.y * 0.43f;
  const Vector2 size(std::min(pageSize.x * 0.215f, height * kWidest), height);
  // Gaps are equal between cars and at the edges. On a page of 20 by 10 a car is 4.3 by 4.3, the
  // step across is 4.3 + 2.8 / 5 = 4.86, and the first column lies at -7.29.
  const Vector2 step = size + (pageSize - size * Vector2(NUM_COLUMNS, 2)) / Vector2(NUM_COLUMNS + 1, 3);
  for (size_t i = 0; i < cars.size(); ++i) {
    auto* place = new SceneObject(cars[i]->Key, Owner());
    place->SetLayer(Owner()->Layer());
    place->SetLocalPosition(
        {step * Vector2(static_cast<float>(i % NUM_COLUMNS) - 1.5f, i < NUM_COLUMNS ? 0.5f : -0.5f), 0});
    SceneObjectHelper::MakeLocalPositionPixelPerfect(place);
    SingleCarSelectItem* car = mCars.emplace_back(place->Add<SingleCarSelectItem>());
    car->Create(cars[i]->Key, size);
    car->Tap.Add(this, &CarPageListItem::OnChildTap);
    pool.AddOnScreenItem(car);
  }
}

void CarPageListItem::OnChildTap(SingleCarSelectItem* car) {
  // Set just for the length of the event, so that a later Enter finds the selected car instead.
  mTapped = car;
  InvokeTapEvent();
  mTapped = nullptr;
}

Ref<SingleCarSelectItem> CarPageListItem::PressedCar() const {
  if (mTapped) return mTapped;
  const auto chosen =
      std::ranges::find(mCars, CarSelectItemMode::Selected, [](const auto& car) { return car->Mode(); });
  return chosen == mCars.end() ? nullptr : *chosen;
}
