/*
 * Requests a car and, if it has one, its livery, and answers when both have come back in whichever
 * order. Both callbacks lead to Loaded, which waits for the two flags and then takes the objects
 * from their slots. After an abort, later arrivals are ignored.
 */
#include "visuals/car/garage_car_loader.h"

#include "cars/car_info.h"

GarageCarLoader::GarageCarLoader(CarGaragePtr car, Slot carSlot, Slot liverySlot, const SceneObject* owner)
    : mCar(std::move(car)), mCarSlot(carSlot), mLiverySlot(liverySlot), mOwner(owner) {}

void GarageCarLoader::Load(Success success, Failure fail) {
  mSuccess = std::move(success);
  mFail = std::move(fail);
  // The flags must be set before the requests, whose callbacks may come inside them. A livery that
  // isn't needed counts as loaded.
  mAborted = mCarLoaded = false;
  mLoadOk = true;
  mLiveryRequired = AsyncSwitching::IsLiveryName(mCar->AppliedLiveryName);
  mLiveryLoaded = !mLiveryRequired;

  const CarInfo& model = *mCar->CarInfo();
  const bool useExisting = std::exchange(LastCarLoaded, model.Key) == model.Key;
  const Ref slots = AsyncSwitching::Instance();
  if (mLiveryRequired)
    slots->RequestAsset(mLiverySlot, mCar->AppliedLiveryName, {this, &GarageCarLoader::LiveryLoaded}, mOwner,
                        true);
  slots->RequestAsset(mCarSlot, model.ModelTemplateString, {this, &GarageCarLoader::CarLoaded}, mOwner,
                      useExisting);
}

void GarageCarLoader::Abort() {
  mAborted = true;
  std::exchange(mFail, nullptr)(mCar);
}

// Without its livery the car is shown all the same.
void GarageCarLoader::LiveryLoaded(bool, const std::string&) {
  mLiveryLoaded = true;
  Loaded();
}

void GarageCarLoader::CarLoaded(bool success, const std::string&) {
  mCarLoaded = true;
  mLoadOk = success;
  Loaded();
}

void GarageCarLoader::Loaded() {
  if (mAborted || !mLiveryLoaded || !mCarLoaded) return;
  // The callbacks are moved into locals since the answer may delete this loader, and nothing of it
  // is touched afterwards.
  const Success success = std::exchange(mSuccess, nullptr);
  const Failure fail = std::exchange(mFail, nullptr);
  const Ref slots = AsyncSwitching::Instance();
  SceneObject* car = mLoadOk ? slots->GetCar(mCarSlot) : nullptr;
  if (!car) return fail(mCar);
  success(mCar, car, mLiveryRequired ? slots->GetLivery(mLiverySlot) : nullptr);
}
