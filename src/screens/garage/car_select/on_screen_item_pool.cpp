/*
 * Lends a small stock of built objects to the items that are in view. Update compares the items
 * with the GUI camera, hands an object to one that comes in and takes it back from one that goes
 * out. InitPool must run before items are added, since it clears them.
 */
#include "screens/garage/car_select/on_screen_item_pool.h"

#include "ui/cameras/gui_camera.h"

COMPONENT(OnScreenItem)

void OnScreenItem::OnEnterScreen(SceneObject* poolObject) {
  mPooledObject = poolObject;
  poolObject->SetParent(Owner(), false);
  poolObject->SetLocalPosition(0, 0, 0);
}

SceneObject* OnScreenItem::OnLeaveScreen() {
  // Needs a lent object, so callers ask IsOnScreen first.
  mPooledObject->SetActive(false);
  return std::exchange(mPooledObject, nullptr);
}

void OnScreenItemPool::InitPool(float boundsPadding, Asset<Template> pooled, int initialSize,
                                SceneObject* home) {
  CleanUp();
  mPadding = boundsPadding;
  mTemplate = std::move(pooled);
  mHome = home;
  while (initialSize-- > 0) AddPooledObject();
}

void OnScreenItemPool::CleanUp() {
  // mAll also holds the objects that are out on loan, so those go too.
  for (SceneObject* object : std::exchange(mAll, {})) Destroy(object);
  mFree.clear();
  mItems.clear();
}

void OnScreenItemPool::AddPooledObject() {
  mFree.push_back(mAll.emplace_back(mTemplate->Build(mHome)));
  mFree.back()->SetActive(false);
}

SceneObject* OnScreenItemPool::TakeFromPool() {
  // The stock grows on demand: with 12 objects, a 13th item in view gets a new one.
  if (mFree.empty()) AddPooledObject();
  SceneObject* object = mFree.front();
  mFree.erase(mFree.begin());
  return object;
}

void OnScreenItemPool::Update() {
  const Vector2 middle(GUICamera::Instance()->Owner()->Position());
  // Measured from the middle: a view of 16 by 9 with a padding of 1 reaches 9 and 5.5.
  const Vector2 reach =
      Vector2(GUICamera::ScreenWorldWidth(), GUICamera::ScreenWorldHeight()) / 2.0f + mPadding;
  for (OnScreenItem* item : mItems) {
    const Vector2 away = glm::abs(Vector2(item->Owner()->Position()) - middle);
    const bool isInView = away.x <= reach.x && away.y <= reach.y;
    if (isInView && !item->IsOnScreen()) item->OnEnterScreen(TakeFromPool());
    if (!isInView && item->IsOnScreen()) mFree.emplace_back(item->OnLeaveScreen());
  }
}
