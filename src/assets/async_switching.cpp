/*
 * Keeps the five slots under one object that outlives scene changes, and passes calls on to the
 * slot that is asked for. Several names share a slot: ShowroomLivery and CarSelectLivery are both
 * 3, so a request for one replaces that for the other.
 */
#include "assets/async_switching.h"

#include "core/scene/create_component.h"
#include "engine/base/text.h"

COMPONENT(AsyncSwitching)

static Ref<AsyncSwitching> gAsyncSwitching;

Ref<AsyncSwitching> AsyncSwitching::Instance() {
  // Counts on OnCreate having set gAsyncSwitching by the time CreateComponent returns.
  if (!gAsyncSwitching) CreateComponent<AsyncSwitching>()->Owner()->KeepAcrossScenes();
  return gAsyncSwitching;
}

void AsyncSwitching::OnCreate() {
  if (!gAsyncSwitching) gAsyncSwitching = this;
  for (size_t i = 0; i < mSlots.size(); ++i)
    mSlots[i] = (new SceneObject("AsyncSlot_" + std::string(EnumName(static_cast<Slot>(i))), Owner()))
                    ->Add<AsyncBundleSlot>();
}

SceneObject* AsyncSwitching::Make(Slot slot) {
  SceneObject* object = At(slot).MakeObject();
  // A reused object is brought back under this owner too, wherever it was put meanwhile.
  if (object) object->SetParent(Owner());
  return object;
}

void AsyncSwitching::ClearMemory() {
  for (const Ref<AsyncBundleSlot>& slot : mSlots) slot->ClearMemory();
}

bool AsyncSwitching::IsLiveryName(std::string_view name) {
  // The exception is compared exactly, while the search ignores letter case: "Car_Livery_1" counts
  // as a livery.
  return name != "No Livery" && ToLower(name).find("livery") != std::string::npos;
}
