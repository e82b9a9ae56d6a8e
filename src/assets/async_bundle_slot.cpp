/*
 * Holds one object and at most one request for the next. RequestAsset withdraws the earlier
 * request, BundleReady keeps the bundle and tells the caller, and MakeObject swaps the old object
 * for a new one and releases the bundle. The old object thus stays on show while the next one
 * loads.
 */
#include "assets/async_bundle_slot.h"

#include "assets/asset_provider_client.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/template.h"

COMPONENT(AsyncBundleSlot)

void AsyncBundleSlot::RequestAsset(std::string_view assetName, BundleCallbackDelegate callback,
                                   const SceneObject* owner, bool reuseAsset) {
  // Has to run before mRequestedName changes, since it releases the earlier asset by that name.
  ClearBundle();
  mRequestedName = ToLower(assetName);
  mCallback = std::move(callback);
  mCallbackOwner = owner;
  mIsReusing = reuseAsset && mObject && mRequestedName == mCurrentName;
  if (mIsReusing) {
    if (!mObject->IsActive()) mObject->SetActive(true);
    return CallBack(true);
  }
  mIsRequested = true;
  AssetProviderClient::Instance().RequestAsset(mRequestedName, {this, &AsyncBundleSlot::BundleReady}, this);
}

void AsyncBundleSlot::BundleReady(const std::string&, const BundlePtr& bundle) {
  mBundle = bundle;
  // After a failure there is nothing to release, so the flag is dropped.
  mIsRequested = bundle != nullptr;
  CallBack(mIsRequested);
}

void AsyncBundleSlot::CallBack(bool loadedOk) {
  const std::string name = mRequestedName;  // the answer may ask for the next
  // The callback is taken out before it is called, so one that is set by a new request during the
  // call isn't lost.
  std::exchange(mCallback, nullptr)(loadedOk, name);
}

void AsyncBundleSlot::ClearRequestCallbacks(const SceneObject* owner) {
  if (mCallbackOwner == owner) mCallback = nullptr;
}

SceneObject* AsyncBundleSlot::MakeObject() {
  // Reuse holds for one call. Another MakeObject without a new request destroys the object and
  // returns null.
  if (std::exchange(mIsReusing, false) && mObject) return mObject;
  DestroyObject();
  if (!mBundle) return nullptr;
  if (const Asset<Template> made = mBundle->Load<Template>()) {
    mObject = made->Build();
    mObject->KeepAcrossScenes();
    mCurrentName = mRequestedName;
  }
  ClearBundle();
  return mObject;
}

void AsyncBundleSlot::DestroyObject() {
  DestroyNow(mObject);
  mObject = nullptr;
  // The name goes with the object, so that a later request can't match an object that is gone.
  mCurrentName.clear();
}

void AsyncBundleSlot::ClearBundle() {
  mBundle = nullptr;
  // The flag is cleared as it is read, which gives one release for each request, whether it still
  // waits or has been loaded. While the game shuts down, the provider may be gone already.
  if (std::exchange(mIsRequested, false) && AssetProviderClient::IfThere())
    AssetProviderClient::Instance().ReleaseAsset(mRequestedName, this);
}

void AsyncBundleSlot::ClearMemory() {
  DestroyObject();
  ClearBundle();
}

void AsyncBundleSlot::ClearSlot() {
  mCallback = nullptr;
  ClearMemory();
}

void AsyncBundleSlot::OnDestroy() {
  ClearSlot();
}
