// Lends objects to items while they are in view, so that a long row of them needs only a few.
#pragma once

#include "engine/object/component.h"
#include "engine/object/template.h"

class OnScreenItem : public Component {
 public:
  bool IsOnScreen() const { return mPooledObject != nullptr; }
  virtual void OnEnterScreen(SceneObject* poolObject);
  virtual SceneObject* OnLeaveScreen();  // gives it back, switched off

 private:
  Ref<SceneObject> mPooledObject;
};

class OnScreenItemPool {
 public:
  // Spare objects wait below `home`. What was there before is forgotten.
  void InitPool(float boundsPadding, Asset<Template> pooled, int initialSize, SceneObject* home);
  void CleanUp();
  void AddOnScreenItem(OnScreenItem* item) { mItems.emplace_back(item); }
  void Update();  // once in a frame

 private:
  void AddPooledObject();
  SceneObject* TakeFromPool();

  std::vector<Ref<SceneObject>> mAll, mFree;
  std::vector<Ref<OnScreenItem>> mItems;
  float mPadding = 0;  // around the view, in UI units
  Asset<Template> mTemplate;
  Ref<SceneObject> mHome;
};
