// One load of a car with its livery, through two slots. It answers once: with both objects, or that it failed.
// Its owner may delete it at any time, also in the answer.
#pragma once

#include "assets/async_switching.h"
#include "profile/car_garage_instance.h"

class GarageCarLoader : public PlainObject {
 public:
  using Slot = AsyncBundleSlotDescription;
  using Success = Callback<CarGaragePtr, SceneObject*, SceneObject*>;  // the car, and its livery or none
  using Failure = Callback<CarGaragePtr>;

  GarageCarLoader(CarGaragePtr car, Slot carSlot, Slot liverySlot, const SceneObject* owner);

  void Load(Success success, Failure fail);  // the answer may come inside this call
  void Abort();                              // it fails at once

  std::string LastCarLoaded;  // its key: the same car is taken from the slot as it is

 private:
  void LiveryLoaded(bool success, const std::string& name);
  void CarLoaded(bool success, const std::string& name);
  void Loaded();

  CarGaragePtr mCar;
  Slot mCarSlot, mLiverySlot;
  const SceneObject* mOwner;
  Success mSuccess;
  Failure mFail;
  bool mCarLoaded = false, mLiveryRequired = false, mLiveryLoaded = false, mLoadOk = true, mAborted = false;
};
