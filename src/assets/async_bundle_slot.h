// One place for a car, a livery or a logo: it loads what was asked for last, and makes the object from it.
#pragma once

#include "assets/cached_loader.h"
#include "engine/object/component.h"

// Whether it could be loaded, and its name in lower case.
using BundleCallbackDelegate = Callback<bool, const std::string&>;

class AsyncBundleSlot : public Component {
 public:
  // Whoever asked before gets no answer any more. With `reuseAsset`, an object that was made from this asset
  // stays, and the answer comes at once; otherwise it stays until the next MakeObject.
  void RequestAsset(std::string_view assetName, BundleCallbackDelegate callback, const SceneObject* owner,
                    bool reuseAsset);
  void ClearRequestCallbacks(const SceneObject* owner);
  bool OwesAnswerTo(const SceneObject* owner) const { return mCallback && mCallbackOwner == owner; }
  // In the place of the one before, which is destroyed. Null when nothing was loaded since.
  SceneObject* MakeObject();
  void ClearMemory();  // the object, and what was loaded
  void ClearSlot();    // the answer to come, too
  bool IsFree() const { return !mCallback && !mBundle && !(mObject && mObject->IsActive()); }

  const std::string& RequestedName() const { return mRequestedName; }
  const std::string& CurrentName() const { return mCurrentName; }  // of the object; empty without one
  SceneObject* CurrentObject() const { return mObject; }

 private:
  void OnDestroy() override;
  void BundleReady(const std::string& assetID, const BundlePtr& bundle);
  void CallBack(bool loadedOk);
  void DestroyObject();
  void ClearBundle();

  std::string mRequestedName, mCurrentName;
  BundleCallbackDelegate mCallback;
  const SceneObject* mCallbackOwner = nullptr;
  Ref<SceneObject> mObject;
  bool mIsReusing = false;    // the latest request is for the object that is there
  bool mIsRequested = false;  // from the provider, and not yet released
  BundlePtr mBundle;          // once it is loaded
};
