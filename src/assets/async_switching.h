// The cars, liveries and logos on show, each in a slot that can be given something else at any time: whoever
// flicks through cars sees the last one that he asked for.
//
//   AsyncSwitching::Instance()->RequestAsset(AsyncBundleSlotDescription::GarageCar, car.ModelTemplateString,
//                                            {this, &GarageScreen::OnCarLoaded}, Owner());
//   void GarageScreen::OnCarLoaded(bool loadedOk, const std::string& name) {
//     SceneObject* car = AsyncSwitching::Instance()->GetCar(AsyncBundleSlotDescription::GarageCar);
#pragma once

#include <array>

#include "assets/async_bundle_slot.h"

ENUM(AsyncBundleSlotDescription, HumanCar, AICar, HumanCarLivery, AICarLivery, ManufacturerLogo,
     // What the slots are to the frontend.
     GarageCar = 0, ShowroomCar, GarageLivery, ShowroomLivery, CarSelectCar = 1, CarSelectLivery = 3)

class AsyncSwitching : public Component {
 public:
  using Slot = AsyncBundleSlotDescription;

  static Ref<AsyncSwitching> Instance();  // made when it is first asked for

  void RequestAsset(Slot slot, std::string_view name, BundleCallbackDelegate callMe, const SceneObject* owner,
                    bool useExisting = false) {
    At(slot).RequestAsset(name, std::move(callMe), owner, useExisting);
  }
  // The object that was asked for, when it is loaded: see AsyncBundleSlot::MakeObject.
  SceneObject* GetCar(Slot slot) { return Make(slot); }
  SceneObject* GetLivery(Slot slot) { return Make(slot); }
  SceneObject* GetLogo(Slot slot) { return At(slot).MakeObject(); }

  void ClearCallbacks(Slot slot, const SceneObject* owner) { At(slot).ClearRequestCallbacks(owner); }
  bool OwesAnswerTo(Slot slot, const SceneObject* owner) const { return At(slot).OwesAnswerTo(owner); }
  void ClearSlot(Slot slot) { At(slot).ClearSlot(); }
  void ClearMemory();
  // Who only borrows a slot, for a picture, asks first, and leaves it to whoever has taken it meanwhile.
  bool IsFree(Slot slot) const { return At(slot).IsFree(); }
  void ClearIfFree(Slot slot) {
    if (IsFree(slot)) ClearSlot(slot);
  }

  const std::string& RequestedName(Slot slot) const { return At(slot).RequestedName(); }
  const std::string& CurrentName(Slot slot) const { return At(slot).CurrentName(); }
  SceneObject* CurrentObject(Slot slot) const { return At(slot).CurrentObject(); }

  static bool IsLiveryName(std::string_view name);  // "No Livery" isn't one

 private:
  void OnCreate() override;
  AsyncBundleSlot& At(Slot slot) const { return *mSlots[static_cast<size_t>(slot)]; }
  SceneObject* Make(Slot slot);

  std::array<Ref<AsyncBundleSlot>, 5> mSlots;
};
